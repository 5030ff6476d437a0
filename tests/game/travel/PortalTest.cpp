#include "engine/device/KeyFinger.h"
#include "game/travel/FieldPortalUI.h"
#include "game/travel/MapEventManager.h"
#include "game/world/PlacesOnMap.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/sound/SoundManager.h"
#include "sample/server/quests/Quests.h"
#include "tests/game/travel/PlacesTest.h"
#include "tests/support/ground/Popups.h"
#include "user/account/AccountDataManager.h"

using enum PortalManager::ePortalType;
using Need = eMapEventRequireType;

class PortalTest : public PlacesTest {
protected:
    static constexpr int TownGate = 1, GateX = 1800;
    static PortalManager& Portals() { return *PortalManager::Instance(); }
    static MAPEVENT_REQUIRE Levels(int from, int to) { return {Need::CHAR, 3, TextOf(from), TextOf(to)}; }
    static MAPEVENT_REQUIRE At(int moments) { return {Need::WHEN, moments, "", ""}; }
};

TEST_F(PortalTest, MovingUpInAPortalLeadsToTheNextMapWithItsMusic) {
    Enter({.x = GateX});
    EXPECT_EQ(SoundManager::Instance()->m_nCurrMapBGM, 1001);
    EXPECT_EQ(Portals().GetFieldPortalUI(TownGate)->portalLevelText->ShownText(), "[LV 1~10]");
    EXPECT_EQ(GetMapXY(MapNodeEventLeap(Town, eMAPEVENTType::PORTAL, TownGate)), (MapCell{56, 49}));
    Picture("portal_open");
    PushUp();
    UntilPlaying(Meadow);
    EXPECT_NEAR(PixelOf(Me()).x, 400, 1);
    EXPECT_EQ(SoundManager::Instance()->m_nCurrMapBGM, 1002);
    EXPECT_FALSE(Portals().GetFieldPortalUI(TownGate));
    EXPECT_EQ(Portals().GetFieldPortalUI(5)->portalType, PortalManager::ePortalType::Town);
    Wait(1);
    PushUp();
    EXPECT_EQ(Here(), Meadow) << "he is next to the portal back to town, not in it";
    Picture("portal_town");
}

TEST_F(PortalTest, ShortTapOnTheUpKeyEntersThePortal) {
    constexpr int moorGateX = 1944;
    Enter({.level = 10, .x = moorGateX});
    for (const int frames : {0, 1, 2, 3}) {
        KeyFinger::Feed("Up", true);
        for (int i = 0; i < frames; i++) Step(1 / 60.0);
        KeyFinger::Feed("Up", false);
        Wait(0.3);
        EXPECT_TRUE(Sees("This is not for your level.")) << frames << " frames";
        Wait(5);
        ASSERT_FALSE(Sees("This is not for your level."));
    }
}

TEST_F(PortalTest, MoorPortalHasTheSameLevelLimitAsTheMenu) {
    constexpr int moorGateX = 1944, firstLevel = 50;
    Enter({.level = firstLevel - 1, .x = moorGateX});
    EXPECT_EQ(BasisType::NIGHTMARE_LEVEL_LIMIT->GetInt(), firstLevel);
    PushUp();
    Wait(0.3);
    EXPECT_TRUE(Sees("This is not for your level."));
    Wait(1);
    EXPECT_EQ(Here(), Town);
}

TEST_F(PortalTest, HeldJoystickTriesThePortalOncePerSecond) {
    Enter({.x = GateX});
    Event(TownGate).RequireDataList[0] = Levels(5, 9);
    const Rect gate{17.9f, -8, 0.2f, 0.5f};
    int runs = 0;
    for (int frame = 0; frame < 125; frame++) {
        runs += MapEventManager::Instance()->ProcessMapEventDic(gate);
        Frame(0.02);
    }
    EXPECT_EQ(runs, 3);
    EXPECT_EQ(Here(), Town);
}

TEST_F(PortalTest, Requirements) {
    Enter({.level = 10});
    const MAPEVENT_REQUIRE none;
    const std::pair<std::vector<MAPEVENT_REQUIRE>, bool> cases[] = {
        {{}, true},
        {{Levels(10, 10)}, true},
        {{Levels(11, 20)}, false},
        {{Levels(1, 9)}, false},
        {{none, Levels(11, 20)}, true},
        {{At(1), Levels(11, 20)}, false},
        {{{Need::CHAR, 2, "1", ""}}, true},
        {{{Need::CHAR, 2, "2", ""}}, false},
        {{{Need::CHAR, 1, "FIRST_ALLCLASS", ""}}, true},
        {{{Need::CHAR, 1, "WARRIOR", ""}}, false},
        {{{Need::QUEST, 1, "8201", ""}}, false},
        {{{Need::MONSTER, 1, "5001", "0"}}, false},
        {{{Need::TUTORIAL, 0, "0", "20"}}, false},
        {{{Need::ITEM, 1, "1", "1"}}, true},
    };
    for (const auto& each : cases) {
        MAPEVENT event{};
        event.RequireDataList = each.first;
        EXPECT_EQ(MapEventManager::CheckRequireMapEvent(event, false), each.second) << "case " << &each - cases;
    }
}

TEST_F(PortalTest, PortalTypeDependsOnTheAccountsQuests) {
    Enter({});
    const auto account = AccountDataManager::Instance();
    MAPEVENT event = Event(TownGate);
    event.ObjectTerrain = 3;
    for (const auto& [step, state, kind] :
         {std::tuple{2, 0, FieldLock}, {3, 1, FieldQuest}, {3, 0, FieldOpen}, {3, 2, FieldOpen}, {4, 1, FieldOpen}}) {
        account->portalQuestStep = step;
        account->portalQuestState = state;
        EXPECT_EQ(PortalManager::GetPortalType(event), kind) << step << ' ' << state;
    }
    event.ObjectTerrain = 0;
    event.ObjectFlip = 5;
    for (const auto& [cleared, held, state, kind] :
         {std::tuple{1 << 4, 5, 1, FieldOpen}, {1 << 5, 5, 1, FieldQuest}, {0, 5, 2, FieldOpen}, {0, 5, 0, FieldLock},
          {0, 4, 2, FieldLock}}) {
        account->hiddenPortalQuestInfo = cleared;
        account->hiddenPortalQuestPos = held;
        account->hiddenPortalQuestState = state;
        EXPECT_EQ(PortalManager::GetPortalType(event), kind) << cleared << ' ' << held << ' ' << state;
    }
    using enum FieldPortalUI::RecommendType;
    constexpr int slope = 108;
    for (const auto& [level, kind] : {std::pair{6, HARD}, {7, NORMAL}, {35, NORMAL}, {36, EASY}})
        EXPECT_EQ(FieldPortalUI::GetRecommendType(level, *maps->GetMAPDataByMapIndex(slope)), kind) << level;
}

TEST_F(PortalTest, LockedPortalNamesItsQuestOnceAndSendsNothing) {
    Enter({.level = 8, .x = GateX});
    const auto& moves = Watch(Protocol::REQUEST_MOVE_FIELDMAP);
    Event(TownGate).ObjectTerrain = 1;
    Portals().Refresh();
    Wait(0.1);
    Picture("portal_locked");
    PushUp();
    WaitFor("The Way Onward");
    Picture("portal_refusal");
    Portals().Process(Event(TownGate), nullptr, false);
    EXPECT_EQ(OpenPopups().size(), 1u);
    Tap("Close");
    EXPECT_TRUE(moves.empty());
}

TEST_F(PortalTest, LockedPortalDoesntOfferAQuestAboveTheHerosLevel) {
    const auto expectRefusal = [this] {
        constexpr int shortCut = 42;
        for (int touch = 0; touch < 2; touch++) Portals().Process(Event(shortCut), nullptr, false);
        WaitFor("from level 8");
        EXPECT_EQ(OpenPopups().size(), 1u);
        EXPECT_FALSE(CanTap("Go"));
    };
    Enter({.level = 3, .map = Meadow});
    expectRefusal();
    Picture("portal_too_early");
    const auto anothersQuest = [](::User& user, auto&) { user.account->Of<PortalQuests>().Begin(Meadow, 8); };
    JoinFromAnotherAccount({.name = "Bea", .level = 3, .map = Meadow, .more = anothersQuest});
    Wait(5);
    expectRefusal();
}

TEST_F(PortalTest, HiddenPortalStaysHiddenUntilItsRequirementsAreMet) {
    Event(TownGate).EventSubType = 1;
    Event(TownGate).RequireDataList = {At(1), At(5), Levels(2, 9)};
    int sets = 0;
    Portals().OnVisibleChanged.Add(&Portals(), [&] { sets++; });
    Enter({.x = GateX});
    EXPECT_EQ(sets, 2) << "one timer for each point in time in the requirements";
    EXPECT_FALSE(Portals().GetVisible(TownGate));
    Portals().Refresh();
    EXPECT_FALSE(Portals().GetVisible(TownGate));
    Own().SetLevel(2);
    EXPECT_TRUE(Portals().GetVisible(TownGate));
    EXPECT_EQ(sets, 4);
    Portals().OnVisibleChanged.RemoveOwner(&Portals());
}
