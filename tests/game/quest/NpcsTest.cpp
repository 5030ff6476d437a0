#include "engine/Fields.h"
#include "game/npc/NPCManager.h"
#include "game/npc/NpcAutoUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/npcs/NpcDatas.h"
#include "ground/ui/sound/AudioChannel.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/game/quest/QuestWorld.h"
#include "user/requests/Game_Popup_NPC_Auto.h"

using testing::ElementsAre, testing::IsEmpty, testing::Pair, testing::SizeIs;

class NpcsTest : public QuestWorld {
protected:
    static constexpr int Mira = 7001, Tobin = 7002, Harl = 7003, Wren = 7004, Nell = 7005, Signpost = 7006;
    static Ref<NpcControl> Npc(int no) { return NPCManager::Instance()->GetNpcControl(no); }
    static std::string MarkOf(int no) { return Npc(no)->questMarkObj ? Npc(no)->questMarkObj->name : ""; }
    static const MAPDATA& Map() { return *GameSettingsManager::Instance()->CurCurMapData(); }
    static std::vector<int> Offers(int no) {
        std::vector<int> ids;
        for (const QuestData* quest : NpcQuestData(no).curAcceptableSubQuestList) ids.push_back(quest->quest_id);
        return ids;
    }
    static MAPEVENT EventOf(int no, int body) {
        return {.PosX = 300, .PosY = 800, .RectLeft = 50, .RectTop = 100, .RectRight = 50, .ObjectImage = body,
                .EventType = 1, .EventTypeID = no};
    }
};

TEST_F(NpcsTest, NpcsShowQuestMarks) {
    Join({.level = 2, .x = 980, .y = 784});
    // Tobin has the mark for a running quest, although he also offers a daily one.
    EXPECT_THAT(MarkOf(Tobin), testing::StartsWith("FX_019"));
    EXPECT_THAT(MarkOf(Harl), testing::StartsWith("FX_017"));
    EXPECT_EQ(MarkOf(Mira), "");
    Wait(4);
    Picture("quests_town");
    EXPECT_TRUE(Sees("Elder Tobin"));

    Kill(Slime, 5);
    EXPECT_THAT(MarkOf(Tobin), testing::StartsWith("FX_018"));
    Wait(4);
    Picture("quests_town_done");
    HandIn(MAIN);
    EXPECT_THAT(MarkOf(Tobin), testing::StartsWith("FX_017"));
    EXPECT_THAT(MarkOf(Mira), testing::StartsWith("FX_019"));

    const auto tobin = Npc(Tobin);
    TakePortal(1);
    EXPECT_FALSE(tobin);
    EXPECT_FALSE(Npc(Tobin));
}

TEST_F(NpcsTest, OfferDependsOnLevelMapAndDailyLimit) {
    Join({.level = 2});
    EXPECT_THAT(Offers(Tobin), ElementsAre(8101));
    Own().SetLevel(3);
    EXPECT_THAT(Offers(Tobin), ElementsAre(8101, 8201));
    Quests().AddDailyQuestCount(2, 1, eQuestType::EVENT);
    Accept(8101);
    EXPECT_THAT(Offers(Tobin), IsEmpty());
    EXPECT_THAT(Offers(Harl), ElementsAre(8051));
    Kill(Slime, 5);
    TakePortal(1);
    EXPECT_THAT(Offers(Harl), IsEmpty());
    EXPECT_FALSE(NpcQuestData(Tobin).isExistCompleteQuest());
}

TEST_F(NpcsTest, NewLevelsAndDaysBringNewOffers) {
    Join({.level = 2});
    const auto offered = [] {
        std::vector<int> ids;
        for (const QuestData* quest : Npc(Tobin)->QuestData->curAcceptableSubQuestList) ids.push_back(quest->quest_id);
        return ids;
    };
    EXPECT_THAT(offered(), ElementsAre(8101));
    Own().SetLevel(3);
    EXPECT_THAT(offered(), ElementsAre(8101, 8201));
    Quests().AddDailyQuestCount(2, 1, eQuestType::EVENT);
    EXPECT_THAT(offered(), ElementsAre(8101));
    DayResetAction()();
    EXPECT_THAT(offered(), ElementsAre(8101, 8201));
}

TEST_F(NpcsTest, QuestChainKeptOvernightIsntOfferedAgain) {
    constexpr int firstOfTheChain = 8111, second = 8112;
    Join({.level = 5, .more = With({{SUB_1, second}})});
    DayResetAction()();
    EXPECT_THAT(Offers(Mira), testing::Not(testing::Contains(firstOfTheChain)));
    QuestCommands::SendQuestGiveUpReq(Held(SUB_1));
    Wait(0.1);
    EXPECT_THAT(Offers(Mira), testing::Contains(firstOfTheChain));
}

TEST_F(NpcsTest, TapOpensTheDialogueOrTheWarp) {
    Join({.x = 1000, .y = 784});
    WatchWindows();
    Tap(Npc(Harl));
    Wait(0.5);
    EXPECT_THAT(Opened(), ElementsAre(Pair(UIControlType::COMMON_TALK_UI2, Harl)));
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.5);
    Npc(Harl)->SetActiveEvent(false);
    Tap(Npc(Harl));
    EXPECT_THAT(Opened(), IsEmpty());
    Npc(Wren)->OnTouchNpc();
    EXPECT_THAT(Opened(), ElementsAre(Pair(UIControlType::GAME_POPUP_TOWN_WARP, Wren)));
}

TEST_F(NpcsTest, MusicIsQuieterOnlyDuringADialogue) {
    FromJson(*CustomConfig::DefaultConfigSetting(), Json::Map{{"useVoice", "Halden_JapanCV"}}, "test");
    Join();
    const auto music = [this] {
        Wait(2);
        return SoundManager::Instance()->GetAudioChannel(SoundManager::Channel::BGM_Map)->m_fVolume();
    };
    const float usual = music();
    SoundManager::Instance()->GetAudioChannel(SoundManager::Channel::CV_SCENARIO)->SetVolume(0.1f);
    Npc(Wren)->OnTouchNpc();
    EXPECT_EQ(music(), usual);
    Npc(Harl)->OnTouchNpc();
    EXPECT_LT(music(), usual);
    NPCManager::Instance()->ClearData(); // as when the map changes
    OrvaneUIManager::Instance()->CloseAllUI();
    EXPECT_FLOAT_EQ(music(), usual);
}

TEST_F(NpcsTest, ControlsDontCoverNpcsAtTheSides) {
    Join({.x = 1200, .y = 784});
    WatchWindows();
    for (const int no : {Tobin, Wren}) { // one NPC is above the joystick, and one above the skill buttons
        Tap(Npc(no));
        Wait(0.5);
        EXPECT_THAT(Opened(), ElementsAre(Pair(testing::_, no)));
        OrvaneUIManager::Instance()->CloseAllUI();
        Wait(0.5);
    }
}

TEST_F(NpcsTest, HiddenNpcAppearsWithItsQuest) {
    Join({.level = 10, .map = 102, .x = 1420, .y = 784, .more = With({{MAIN, 8004, {2, 0}}})});
    EXPECT_FALSE(Npc(Nell)->isVisible());
    Kill(Bee);
    EXPECT_TRUE(Npc(Nell)->isVisible());
    Wait(4);
    Picture("quests_nell");
}

TEST_F(NpcsTest, HiddenNpcIsVisibleOnArrivalAfterItsQuest) {
    Join({.level = 10, .map = 102, .more = With({{MAIN, 8004, {3, 0}}})});
    Wait(1);
    EXPECT_TRUE(Npc(Nell)->isVisible());
    TakePortal(5);
    TakePortal(1);
    Wait(1);
    EXPECT_TRUE(Npc(Nell)->isVisible());
}

TEST_F(NpcsTest, MapEventOpensTheDialogueNearbyOrWithoutAnNpcBody) {
    Join({.x = 860, .y = 784});
    WatchWindows();
    Npc(Harl)->OnStartMapEvent();
    EXPECT_THAT(Opened(), IsEmpty());
    Npc(Tobin)->OnStartMapEvent();
    EXPECT_THAT(Opened(), SizeIs(1));
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.5);

    const MAPEVENT sign = EventOf(Signpost, 0);
    NPCManager::Instance()->Init(&Map(), {&sign});
    Npc(Signpost)->OnTouchNpc();
    EXPECT_THAT(Opened(), IsEmpty());
    NPCManager::Instance()->StartMapEvent(sign);
    EXPECT_THAT(Opened(), ElementsAre(Pair(UIControlType::COMMON_TALK_UI2, Signpost)));
    NPCManager::Instance()->ClearData();
}

TEST_F(NpcsTest, BodyAndAreaFollowTheMapSegments) {
    ExpectError("Cannot find NpcData. 77");
    Join();
    MAPEVENT mira = EventOf(Mira, Mira), unknown = EventOf(77, 0);
    mira.MapID = 2;
    MAPDATA map = Map();
    map.Map_Width_Size = 1000;
    map.Map_Height_Size = 500;
    for (const auto& [link, x, y] : {std::tuple(1, 23.f, -8.f), std::tuple(2, 3.f, -18.f)}) {
        map.Map_Link = link;
        NPCManager::Instance()->Init(&map, {&unknown, &mira, &mira});
        EXPECT_THAT(NPCManager::Instance()->GetNpcControlList(), SizeIs(1));
        EXPECT_EQ(Npc(Mira)->Object().Position(), (Vector3{x, y, -3}));
        EXPECT_TRUE(Npc(Mira)->MapEvtData->CheckRect({x + 0.4f, y + 0.9f, 1, 1}));
        EXPECT_FALSE(Npc(Mira)->MapEvtData->CheckRect({x + 0.6f, y, 1, 1}));
    }
    NPCManager::Instance()->ClearData();
}

TEST_F(NpcsTest, RequirementsDecideWhetherTheNpcTalks) {
    Join({.level = 10});
    using enum eMapEventRequireType;
    const std::pair<std::vector<MAPEVENT_REQUIRE>, bool> cases[] = {
        {{{CHAR, 3, "10", "20"}}, true},
        {{{CHAR, 3, "11", "20"}}, false},
        {{{CHAR, 3, "1", "many"}}, false},
        {{{CHAR, 2, "1"}}, true},
        {{{CHAR, 2, "x"}}, false},
        {{{CHAR, 1, "FIRST_ALLCLASS"}}, true},
        {{{CHAR, 1, "WARRIOR"}}, false},
        {{{CHAR, 1, "BAKER"}}, false},
        {{{ITEM, 1, "5"}, {QUEST, 1, "8001"}}, true},
        {{{QUEST, 2, "8001"}}, false},
        {{{eMapEventRequireType::NONE}, {QUEST, 2, "8001"}}, true},
        {{{MONSTER, 1, "5001", "0"}}, false},
        {{{eMapEventRequireType::TUTORIAL, 0, "3", "7"}}, false},
    };
    for (int index = 0; const auto& [needs, passes] : cases) {
        MAPEVENT event = EventOf(Mira, Mira);
        event.RequireDataList = needs;
        EXPECT_EQ(NpcMapEventData(event, Map()).CheckRequireMapEvent(), passes) << "case " << index++;
    }
    WaitFor(Text(262089));
}

TEST_F(NpcsTest, FinderListsNpcTypesThenNpcs) {
    Join();
    const auto finder = As<NpcAutoUI>(OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_NPC_Auto>()));
    std::vector<eNPCEventType> kinds;
    for (const auto& slot : finder->SlotList) kinds.push_back(slot->Data.NPCDatas->type);
    EXPECT_THAT(kinds, ElementsAre(eNPCEventType::ITEM_SHOP_BUY, eNPCEventType::TOWN_WARP, eNPCEventType::RESTORE_HP,
                                   eNPCEventType::FURNI_SHOP_BUY));
    Wait(4);
    Picture("quests_finder");

    int pointedAt = 0;
    finder->FindNPCNum = Mira;
    finder->OnSetPetRoom.Add(nullptr, [&](NpcAutoUI::Slot slot) { pointedAt = slot ? slot->Data.EventID : -1; });
    Tap(finder->SlotList.at(0)->button);
    ASSERT_THAT(finder->DetailSlotList, SizeIs(3)); // one of them is the wedding planner
    std::vector<int> sellers;
    for (const auto& slot : finder->DetailSlotList) sellers.push_back(slot->Data.EventID);
    EXPECT_THAT(sellers, testing::Contains(Harl));
    EXPECT_EQ(pointedAt, Mira);
    Picture("quests_finder_shops", {"mainPopup"});
    Tap("subPopup/CloseButton");
    Tap(finder->SlotList.at(2)->button);
    Wait(0.2); // there is only one healer, so there is no list
    EXPECT_EQ(pointedAt, -1);
    EXPECT_FALSE(finder);
}
