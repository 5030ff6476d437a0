#include "features/events/guide/GuideTriggers.h"
#include "features/pet/window/PetUI.h"
#include "game/events/AccountGuideAchieveInfo.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/npc/NPCManager.h"
#include "game/npc/NpcControl.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/character/UserCharacterData.h"
#include "user/pets/AccountPetInfo.h"

using testing::Values, testing::WithParamInterface;

class GuideTest : public FieldTest {
protected:
    using FieldTest::FieldTest;
    static AccountGuideAchieveInfo& Guide() { return GuideAchieveInfo(); }
    static constexpr int ironOre = 4003;
    static UserGuideQuestInfo& Goal(int place) { return *Guide().GetUserGQInfoList().at(place); }
    void Open() {
        Tap("alarmBtn");
        WaitFor("Guide");
        Wait(0.5);
    }
};

TEST_F(GuideTest, GoalIsTriedReachedAndClaimed) {
    Join();
    Wait(4);
    EXPECT_EQ(Guide().GetUserGQInfoList().size(), 18u);
    Picture("guide-alarm");
    Open();
    EXPECT_TRUE(Sees("1 / 2"));
    Picture("guide");
    const float line = PlaceOf("rightBtn").y;
    Tap("rightBtn");
    Wait(0.2);
    EXPECT_TRUE(Sees("2 / 2"));
    EXPECT_EQ(PlaceOf("leftBtn").y, line) << "a page with fewer goals has the same height";
    Picture("guide-second-page");
    EXPECT_FALSE(CanTap("rightBtn")) << "this is the last page";
    Tap("leftBtn");
    Wait(0.2);

    OnServer([](::User& user) { Happened(user, Deeds::ItemEnchant); });
    Wait(0.3);
    EXPECT_EQ(Goal(1).State, eGuideAchieveState::Complete);
    const int exp = Own().EXP();
    Tap(Target("Claim").Beside("Better Steel"));
    Wait(0.5);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(ironOre), 3);
    EXPECT_EQ(Own().EXP(), exp + 20);
    EXPECT_TRUE(Goal(1).IsRewarded);

    // This goal is reached by just opening the window.
    Tap(Target("Try it").Beside("A Look in the Bag"));
    Wait(1);
    EXPECT_EQ(OrvaneUIManager::GetTopUIControlByUIView()->UIType, UIControlType::WINDOW_ITEM);
    EXPECT_EQ(Goal(0).State, eGuideAchieveState::Complete);

    // The guide stays hidden, even if another window opens over the bag.
    const auto guide = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_GUIDE_ACHIEVE);
    OrvaneUIManager::YesPopup("So many things!");
    Wait(0.3);
    EXPECT_FALSE(guide->IsActive());
    Tap("OK");
    Wait(0.3);
    EXPECT_FALSE(guide->IsActive());
    Back();
    Wait(0.5);
    EXPECT_EQ(OrvaneUIManager::GetTopUIControlByUIView(), guide);
}

TEST_F(GuideTest, EachKindOfRewardArrives) {
    Join({.items = {{ironOre, 7}}, .more = [](::User& user, OwnedCharacter& own) {
              while (FreeBagSlots(own) > 0) own.Give(user.world, 1001); // the ore still fits
          }});
    Wait(4);
    OnServer([](::User& user) {
        for (const Deed& deed : {Deeds::ItemEnchant, Deeds::PetDraw}) Happened(user, deed);
    });
    Guide().ClearGuideQuest({0, 1, 2, 5});
    const auto pets = [] { return AccountDataManager::Instance()->AccountPet().UserPetList.size(); };
    const int gold = Own().Gold(), potions = Own().hp_potion;
    const size_t petsBefore = pets();
    Open();
    picturesShowNotices = true;
    for (const char* goal : {"A Look in the Bag", "Better Steel", "The Grocer", "A Friend for Life"}) {
        Tap(Target("Claim").Beside(goal));
        Wait(0.5);
        Picture("guide-reward", {"GuideAchieveUI"});
        Wait(4);
    }
    EXPECT_EQ(Own().Gold(), gold + 100);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(ironOre), 7 + 3);
    EXPECT_EQ(Own().hp_potion, potions + 5);
    EXPECT_EQ(pets(), petsBefore + 1);
}

TEST_F(GuideTest, ClaimableRewardsAreListedFirst) {
    Join();
    Wait(4);
    Guide().ClearGuideQuest({0, 1, 2, 3, 4, 5});
    Open();
    EXPECT_TRUE(Sees("1 / 2"));
    EXPECT_TRUE(CanTap(Target("Claim").Nth(0)));
}

TEST_F(GuideTest, GoalReachedEarlyCanBeClaimedAtItsLevel) {
    constexpr uint8_t petSchool = 8; // needs level 10
    Join();
    Wait(4);
    Guide().ClearGuideQuest({petSchool});
    EXPECT_TRUE(CanTap("alarmBtn"));
    Open();
    EXPECT_FALSE(CanTap("Claim"));
    Back();
    Wait(0.5);
    EXPECT_FALSE(CanTap("alarmBtn")) << "the player has seen it";
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 10, 1000, 0);
    Wait(10);
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.5);
    Open();
    EXPECT_TRUE(CanTap(Target("Claim").Beside("Pet School")));
}

TEST_F(GuideTest, LockedMenuStaysLockedForLowLevelCharacters) {
    Join({.level = 5});
    Wait(4);
    AccountDataManager::Instance()->characterLevelInfo[-1] = 10;
    Guide().UpdateProgressState();
    Open();
    Tap(Target("Try it").Beside("Coins by the Heap"));
    WaitFor("level 10");
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_EXP_DUNGEON));
}

TEST_F(GuideTest, GoalsReachedWithoutTheGuideCountToo) {
    using enum eGuideAchieveState;
    Join({.level = 10, .x = 600, .y = 784}); // next to Mira
    Wait(4);
    const auto states = [] { return std::tuple(Goal(0).State, Goal(2).State, Goal(3).State); };
    EXPECT_EQ(states(), std::tuple(Progress, Progress, Progress));
    Tap("Bag");
    Wait(1);
    EXPECT_EQ(states(), std::tuple(Complete, Progress, Progress));
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.5);
    Tap(NPCManager::Instance()->GetNpcControl(7001));
    Wait(0.5);
    EXPECT_EQ(states(), std::tuple(Complete, Complete, Progress));
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.5);
    TakePortal(1);
    UntilPlaying(102);
    const auto monsters = MonsterSpawnManager::Instance();
    monsters->OnPlayerMonsterKill_AITYPE(MonsterAIType::FIELD_NORMAL, 0);
    EXPECT_EQ(states(), std::tuple(Complete, Complete, Complete));

    LoseConnection();
    UntilPlaying(102);
    EXPECT_EQ(states(), std::tuple(Complete, Complete, Complete))
        << "they are kept, although the server hears of them only with the reward";
}

TEST_F(GuideTest, GuideWorksAfterSigningInAgain) {
    Join();
    Wait(4);
    const int cid = Own().CID;
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    ASSERT_TRUE(UntilScene(GameScene::Login));
    EXPECT_TRUE(Guide().GetUserGQInfoList().empty()) << "the next sign-in may be another account";
    SignIn();
    Hub().SendJoinGameMap(Listed(cid));
    UntilPlaying(101);
    Wait(4);
    Open();
    EXPECT_TRUE(Sees("1 / 2"));
}

TEST_F(GuideTest, TriggersOpenTheirWindows) {
    using W = UIControlType;
    Join(Veteran());
    Wait(4);
    const std::pair<int, const W*> windows[] = {
        {4, W::WINDOW_ITEM},
        {9, W::FOURTH_GACHASHOP},
        {18, W::WINDOW_GUILD_NONE_PARTICIPANT},
        {172, nullptr}, // without a guild, there is only a message
        {221, W::GAME_POPUP_ACHIEVEMENT},
        {340, W::GAME_POPUP_FIELD_HOT_TIME},
        {502, W::WINDOW_NEW_COSTUMEBOOK},
        {577, W::GAME_POPUP_NIGHTMARE_EXCHANGE},
        {610, W::NAME_CHANGE_POPUP},
        {100000, W::WINDOW_EXP_DUNGEON},
        {100001, W::WINDOW_EXP_DUNGEON},
        {100002, W::WINDOW_CHARACTER_INFO},
        {100010, W::WINDOW_PET},
        {100011, W::WINDOW_PET},
        {100012, W::WINDOW_PET},
        {100013, W::GAME_POPUP_QUEST},
        {100014, W::WINDOW_ITEM},
        {100015, W::WINDOW_ITEM},
        {100016, W::WINDOW_ITEM},
        {100017, W::GAME_POPUP_FRIEND},
        {100018, W::GAME_POPUP_QUEST},
    };
    for (const auto& [id, window] : windows) {
        const auto opened = OpenGuideTrigger(id);
        const auto top = opened ? opened : OrvaneUIManager::GetTopUIControlByUIView();
        EXPECT_TRUE(top && !top->isDestroyed() && (!window || top->UIType == window)) << id;
        const std::pair<int, E_PET_UI_STATE> pages[] = {
            {100010, E_PET_UI_STATE::LevelUp}, {100011, E_PET_UI_STATE::Upgrade}, {100012, E_PET_UI_STATE::Evolution}};
        for (const auto& [trigger, page] : pages)
            if (trigger == id) EXPECT_EQ(As<PetUI>(top)->State(), page) << id;
        Wait(0.2);
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.1);
    }
    EXPECT_FALSE(OpenGuideTrigger(123456));
}

// Each edition has different rules for what counts as a chosen name.

class NameGoalTest : public GuideTest, public WithParamInterface<ProjectType> {
protected:
    NameGoalTest() : GuideTest(Start{.edition = GetParam()}) {}
    bool Try() {
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GUIDE_ACHIEVE);
        Wait(0.5);
        if (CanTap("rightBtn")) Tap("rightBtn");
        Wait(0.2);
        const bool isOffered = Sees("A Name of Your Own");
        if (const Target way = Target("Try it").Beside("A Name of Your Own"); CanTap(way)) {
            Tap(way);
            Wait(0.3);
        }
        return isOffered;
    }
};

TEST_P(NameGoalTest, ChangingTheNameIsAGoal) {
    Join();
    Wait(4);
    EXPECT_EQ(Try(), GetParam() != ProjectType::Tessary_ENG) << "Tessary_ENG doesn't offer this goal";
    const bool isChosen = GetParam() == ProjectType::Castor_Global; // this edition's default names differ from "Arin"
    EXPECT_EQ(Goal(9).IsCleared, isChosen);
    OrvaneUIManager::Instance()->CloseAllUIWithoutException();
    Wait(0.1);
    AccountDataManager::Instance()->TotalNameChangeCount = 1;
    Try();
    EXPECT_EQ(Goal(9).IsCleared, isChosen || GetParam() == ProjectType::Halden_Japan);
}

INSTANTIATE_TEST_SUITE_P(Editions, NameGoalTest,
                         Values(ProjectType::Castor_Global, ProjectType::Halden_Japan, ProjectType::Tessary_ENG));
