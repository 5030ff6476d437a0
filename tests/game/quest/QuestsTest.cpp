#include "game/quest/QuestCommands.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/jobs/CharStatusData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/fight/Rewards.h"
#include "sample/server/social/Parties.h"
#include "tests/game/quest/QuestWorld.h"
#include "user/badges/InducingObject.h"

using testing::ElementsAre, testing::IsEmpty, testing::StartsWith;

class QuestsTest : public QuestWorld {
protected:
    auto Noting(std::string name) {
        return [this, name](const auto&...) { heard.push_back(name); };
    }
    void Reward(eQuestPositionType place, float leftTime = -1) {
        QuestCommands::SendQuestRewardReq(Held(place), leftTime, 7, Noting("next"), Noting("end"), Noting("failed"));
    }
    static AccountDataManager& Account() { return *AccountDataManager::Instance(); }
};

TEST_F(QuestsTest, StoryQuestIsHuntedCompletedAndFollowedByTheNext) {
    Join({.map = 102});
    ASSERT_EQ(HeldID(MAIN), 8001);
    Kill(Slime, 4);
    Kill(Bee);
    EXPECT_EQ(Held(MAIN)->CurQuestCount_01(), 4);
    EXPECT_EQ(Held(MAIN)->StateType, eQuestState::PROCESS);
    Kill(Slime);
    EXPECT_EQ(Held(MAIN)->StateType, eQuestState::FULFILL_CONDITION);

    Reward(MAIN);
    WaitFor("Quest complete!");
    EXPECT_THAT(Heard(), ElementsAre("next"));
    EXPECT_EQ(std::tuple(HeldID(MAIN), Own().Gold(), Own().EXP()), std::tuple(8002, 50, 30));

    Quests().OnFulfillFirstQuestCondition.Add(nullptr, Noting("first"));
    Quests().OnFulfillCondition.Add(nullptr, Noting("all"));
    Kill(Bee);
    Kill(Slime, 3); // the second condition counts only once the first is met
    EXPECT_EQ(Held(MAIN)->CurQuestCount_02(), 0);
    Kill(Bee, 2);
    EXPECT_THAT(Heard(), ElementsAre("first", "all"));
    const int potions = Own().hp_potion;
    HandIn(MAIN);
    EXPECT_EQ(Own().hp_potion, potions + 5);
    EXPECT_EQ(Held(MAIN)->StateType, eQuestState::FULFILL_CONDITION); // the next quest needs only a dialogue
}

TEST_F(QuestsTest, KillsCountOnTheQuestsMapAndForTheWholeParty) {
    constexpr int meadow = 102, woods = 103, beesOfTheWoods = 8005;
    Join({.level = 5, .map = woods, .more = With({{MAIN, beesOfTheWoods}})});
    FieldBot isa(server, {.name = "Isa", .level = 5, .map = woods});
    isa.Ask(Protocol::REQUEST_PARTY_CREATE);
    const auto slay = [&](int killer, int map) {
        OnServer([=](::User& user) {
            ::User& who = *WhoPlays(user.world, killer);
            const int here = std::exchange(PlayedBy(who).map, map);
            const auto death = Keys({{"id", Bee}});
            FieldHook::Run(FieldHook::Kill, who, *death);
            who.Send(Protocol::MONSTER_DEATH_INFO, death);
            PlayedBy(who).map = here;
        });
        Wait(0.1);
        return Held(MAIN)->CurQuestCount_01();
    };
    EXPECT_EQ(slay(Own().CID, meadow), 0);
    EXPECT_EQ(slay(Own().CID, woods), 1);
    EXPECT_EQ(slay(isa.cid, woods), 1) << "a kill by another player";
    OnServer([&](::User& user) {
        ServerParty& party = *Parties::Of(*WhoPlays(user.world, isa.cid));
        party.members.push_back({PlayedBy(user).cid, party.members[0].known});
    });
    EXPECT_EQ(slay(isa.cid, woods), 2);
}

TEST_F(QuestsTest, StoryProgressAnnouncesANewTitle) {
    Join({.level = 5, .more = With({{MAIN, 8002, {3, 2}}})});
    Wait(4.5); // the place's name is shown first
    Reward(MAIN);
    WaitFor(Text(107303));
}

TEST_F(QuestsTest, EndMarkerOfTheStoryEndsTheDialogue) {
    Join({.level = 80, .more = With({{MAIN, 8036}})});
    Reward(MAIN);
    Wait(0.1);
    EXPECT_THAT(Heard(), ElementsAre("end"));
    EXPECT_EQ(HeldID(MAIN), 8006);
}

TEST_F(QuestsTest, SideQuestsHaveTwoSlotsAndCanBeAbandoned) {
    Join({.level = 2});
    const auto accept = [&](int id) {
        QuestCommands::SendQuestAcceptReq(id, Noting("taken"), Noting("failed"));
        Wait(0.1);
    };
    accept(8111);
    accept(8051);
    accept(8051);
    accept(8101); // the four results: level too low, accepted, already accepted, accepted
    EXPECT_THAT(Heard(), ElementsAre("failed", "taken", "failed", "taken"));
    EXPECT_EQ(std::tuple(HeldID(SUB_1), HeldID(SUB_2), Held(SUB_1)->leftSec), std::tuple(8051, 8101, -1));
    EXPECT_TRUE(Quests().IsNormalQuestHighlighted());

    QuestCommands::SendQuestGiveUpReq(Held(MAIN), Noting("gave up the story"));
    Wait(0.1);
    QuestCommands::SendQuestGiveUpReq(Held(SUB_1), Noting("gave up"));
    Wait(0.1);
    EXPECT_THAT(Heard(), ElementsAre("gave up"));
    EXPECT_FALSE(Held(SUB_1));
    EXPECT_FALSE(Quests().IsQuestHighlighted());

    ChangeAnswer(Protocol::QUEST_ACCEPT, [](auto&, auto&, GSObject& reply) { reply.PutInt("1", 4242); });
    accept(8051);
    EXPECT_THAT(Heard(), ElementsAre("failed"));
    EXPECT_FALSE(Held(SUB_1));
}

TEST_F(QuestsTest, RefusedRewardNotifiesTheCallerAndKeepsTheQuest) {
    Join({.items = std::vector<Hero::Item>(40, {1002}), .more = With({{SUB_1, 8051, {4, 0}}})});
    Reward(SUB_1);
    Wait(0.1);
    EXPECT_THAT(Heard(), ElementsAre("failed"));
    EXPECT_THAT(Popups(), ElementsAre(Text(260884)));
    EXPECT_EQ(Held(SUB_1)->StateType, eQuestState::FULFILL_CONDITION);
    EXPECT_EQ(Own().Gold(), 0);

    Tap("OK");
    ChangeAnswer(Protocol::QUEST_REWARD, [](auto&&...) { throw Refused{ResultCode::NOT_ENOUGH_PET_INVENTORY}; });
    OnServer([](::User& user) { PlayedBy(user).openedSlots = 5; });
    Reward(SUB_1);
    Wait(0.1);
    EXPECT_THAT(Heard(), ElementsAre("failed"));
    EXPECT_THAT(Popups(), ElementsAre(Text(260885)));
}

TEST_F(QuestsTest, DailyChainCountsOnceAndPassesOnItsTime) {
    Join({.level = 5, .map = 102});
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::QUEST));
    Quests().consumableDailyQuestCount = 1;
    Accept(8111);
    EXPECT_TRUE(Quests().IsDailyQuestRanOut());
    EXPECT_FALSE(Quests().IsDailyQuestHighlighted());
    Kill(Slime, 2);
    EXPECT_TRUE(Quests().IsDailyQuestHighlighted());

    Reward(SUB_1);
    Clock::Advance(1.5);
    Wait(2); // the reply is slow
    EXPECT_EQ(std::tuple(HeldID(SUB_1), Held(SUB_1)->leftSec, Held(SUB_1)->createTime), std::tuple(8112, -1, 7));
    EXPECT_TRUE(Quests().IsDailyQuestRanOut());
    EXPECT_FALSE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::QUEST));
    EXPECT_EQ(Account().DailyMissionDailyCnt(), 1);
    Kill(Bee, 2);
    Reward(SUB_1, 100);
    Clock::Advance(1.5);
    Wait(2);
    EXPECT_EQ(Held(SUB_1)->leftSec, 98);
    Reward(SUB_1);
    Wait(2);
    EXPECT_THAT(Heard(), ElementsAre("next", "next", "end"));

    const auto today = [] { return std::pair(Quests().GetQuestConsumeCount(3), Quests().dailyQuestConsumedCount); };
    EXPECT_EQ(today(), std::pair(1, 1));
    DayResetAction()();
    WaitFor("A new day");
    EXPECT_EQ(today(), std::pair(0, 0));
    QuestCommands::RequestDailyQuestInfo();
    Wait(0.1); // the server's day isn't over yet
    EXPECT_EQ(today(), std::pair(1, 1));
}

TEST_F(QuestsTest, MarksAndLimitsDependOnCurrentQuests) {
    Join({.level = 5});
    const auto put = [](int id) { Quests().AcceptQuest(std::make_shared<DCharQuest>(SUB_1, Row(id), -1, 0)); };
    put(8051);
    put(8201);
    put(8101); // each quest replaces the previous one
    EXPECT_FALSE(Quests().IsQuestHighlighted());
    EXPECT_EQ(std::pair(Quests().unRewardedDailyQuestCount(), Quests().unRewardedEventQuestCount()), std::pair(1, 0));
    Quests().CompleteQuest(SUB_1); // the quest's conditions weren't met
    put(8101);
    Quests().FulfillQuest(SUB_1);
    EXPECT_TRUE(Quests().IsDailyQuestHighlighted());
}

TEST_F(QuestsTest, InvalidActionsAreReportedAndChangeNothing) {
    ExpectError("Is Already fulfill condition");
    Join({.more = With({{MAIN, 8001, {5, 0}}})});
    Quests().OnErrorOccurred.Add(nullptr, [this](const std::string& message) { heard.push_back(message); });
    Quests().OnQuestChanged.Add(nullptr, Noting("changed"));
    Quests().AcceptQuest(nullptr);
    Quests().AcceptQuest(std::make_shared<DCharQuest>(MAIN, Row(8001), -1, 0));
    Quests().GiveUpQuest(MAIN);
    Quests().AddQuestCount(JOB, 1, 2);
    Quests().FulfillQuest(MAIN);
    Quests().CompleteQuest(MAIN);
    Quests().CompleteQuest(MAIN);
    EXPECT_THAT(Heard(),
                ElementsAre("Error; Null Reference Exception.",
                            "Error; AcceptQuest; Trying to accept same quest. Too Many Slimes, MAIN, FULFILL_CONDITION",
                            StartsWith("Error; GiveUpQuest"), "Cannot find Quest on Character Quest List. JOB",
                            "Error; AddQuestCount; Cannot find quest data. PosType: JOB, CountPos: 1, Amount: 2",
                            StartsWith("Error; FulfillQuest"), "changed", StartsWith("Error; CompleteQuest")));
    EXPECT_EQ(Held(MAIN)->StateType, eQuestState::COMPLETE);
}

TEST_F(QuestsTest, PortalQuestStartsOnItsMapAndEndsAtItsPortal) {
    Join({.level = 10});
    EXPECT_FALSE(Held(PORTAL_QUEST));
    TakePortal(1);
    Wait(1);
    ASSERT_EQ(HeldID(PORTAL_QUEST), 7901);
    const auto monsters = MonsterSpawnManager::Instance();
    monsters->OnPlayerMonsterKill_AITYPE(MonsterAIType::DUNGEON_NORMAL,
                                         monsters->GetMonsterKeyList(Slime, MonsterAIType::NONE).at(0));
    Kill(Bee);
    Kill(Slime, 7);
    EXPECT_EQ(Held(PORTAL_QUEST)->CurQuestCount_01(), 7);
    Kill(Slime);
    EXPECT_EQ(Held(PORTAL_QUEST)->StateType, eQuestState::FULFILL_CONDITION);
    TakePortal(42);
    EXPECT_FALSE(Held(PORTAL_QUEST));
    TakePortal(22);
    EXPECT_FALSE(Held(PORTAL_QUEST));
    EXPECT_EQ(std::pair(Account().portalQuestStep, +Account().portalQuestState), std::pair(1, 0));
}

TEST_F(QuestsTest, PortalQuestAlsoStartsAfterALevelUpOrAWarp) {
    const auto killForLevel = [this](int level) {
        OnServer([=](::User& user) {
            const OwnedCharacter& hero = PlayedBy(user);
            const int64_t row = CharStatusData::KeyOf(JobBaseType{hero.job}, level);
            const auto deaths = std::make_shared<GSArray>();
            const auto death = Keys({{"0", 0}, {"1", uint8_t{0}}, {"e", 0}});
            GainExp(user, SampleTable<&CharStatusData::Key>().Find(row)->exppoint - hero.exp, *death);
            deaths->AddGSObject(death);
            user.Send(Protocol::MONSTER_DEATH_INFO, Keys({{"id", Slime}, {"md", deaths}}));
        });
        Wait(0.5);
    };
    Join({.level = 6, .map = 102});
    killForLevel(7);
    EXPECT_FALSE(Held(PORTAL_QUEST));
    killForLevel(8);
    EXPECT_EQ(Own().Level(), 8);
    ASSERT_EQ(HeldID(PORTAL_QUEST), 7901);
    EXPECT_EQ(std::pair(Account().portalQuestStep, +Account().portalQuestState), std::pair(1, 1));
    JoinFromAnotherAccount({.name = "Bea", .level = 8, .map = 102}); // Bea didn't come through a portal
    Wait(1);
    EXPECT_EQ(HeldID(PORTAL_QUEST), 7901);
}

TEST_F(QuestsTest, PortalQuestBelongsOnlyToItsAccount) {
    Join({.level = 10});
    MAPEVENT portal{};
    portal.No = 1;
    Hub().Request_Move_FieldMap(portal);
    Step(0); // the quest has been announced, but the connection ends before the hero arrives
    JoinFromAnotherAccount({.name = "Bea", .level = 10, .map = 102, .more = [](::User& user, OwnedCharacter&) {
                                user.account->Of<PortalQuests>().step = 1; // she has already done this quest
                            }});
    Wait(1);
    EXPECT_FALSE(Held(PORTAL_QUEST));
}

TEST_F(QuestsTest, PortalQuestEndsOnArrivalBehindItsPortal) {
    Join({.level = 10, .map = 102, .more = [](::User& user, OwnedCharacter&) {
              PortalQuests& quests = user.account->Of<PortalQuests>();
              quests.step = 1;
              quests.open = {SampleTable<&QuestData::quest_id>().Find(7901), {8, 0}};
          }});
    EXPECT_TRUE(Held(PORTAL_QUEST));
    TakePortal(21);
    EXPECT_FALSE(Held(PORTAL_QUEST));
}

TEST_F(QuestsTest, PortalQuestAlsoEndsByAWarp) {
    Join({.level = 10, .gold = 1200, .more = [](::User& user, OwnedCharacter&) {
              PortalQuests& quests = user.account->Of<PortalQuests>();
              quests.step = 1;
              quests.open = {SampleTable<&QuestData::quest_id>().Find(7901), {8, 0}};
          }});
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_TOWN_WARP);
    Wait(0.1);
    Tap(Target("Go there").Nth(1));
    Tap("OK");
    UntilPlaying(103);
    EXPECT_FALSE(Held(PORTAL_QUEST));
    EXPECT_EQ(+Account().portalQuestState, 0);
}

TEST_F(QuestsTest, BossOfAHarderDungeonCountsToo) {
    constexpr int hisEnd = 8007, hall = 215, tougherKing = 5033, slime = 5031;
    QuestInHand quest{SampleTable<&QuestData::quest_id>().Find(hisEnd)};
    EXPECT_EQ(quest.CountKill(slime, hall), 0);
    EXPECT_EQ(quest.CountKill(tougherKing, 102), 0);
    EXPECT_EQ(quest.CountKill(tougherKing, hall), 1);
}

TEST_F(QuestsTest, PortalQuestsAreRestoredAtTheJoin) {
    Join({.level = 10, .map = 103, .more = [](::User& user, OwnedCharacter&) {
              const auto& rows = SampleTable<&QuestData::quest_id>();
              PortalQuests& quests = user.account->Of<PortalQuests>();
              quests.step = 1;
              quests.open = {rows.Find(7901), {7, 0}};
              quests.hidden = {rows.Find(7911), {1, 0}};
          }});
    ASSERT_EQ(std::pair(HeldID(PORTAL_QUEST), HeldID(HIDDEN_PORTAL_QUEST)), std::pair(7901, 7911));
    EXPECT_EQ(Held(PORTAL_QUEST)->CurQuestCount_01(), 7);
    EXPECT_EQ(Held(HIDDEN_PORTAL_QUEST)->CurQuestCount_01(), 1);
    Kill(Bee, Row(7911)->quest_complete_count_01 - 2);
    EXPECT_EQ(Held(HIDDEN_PORTAL_QUEST)->StateType, eQuestState::PROCESS);
    Kill(Bee);
    EXPECT_EQ(Held(HIDDEN_PORTAL_QUEST)->StateType, eQuestState::FULFILL_CONDITION);
}

TEST_F(QuestsTest, AbandonedHiddenQuestIsFullyReset) {
    Join({.level = 10, .map = 103});
    const auto state = [] { return std::pair(+Account().hiddenPortalQuestPos, +Account().hiddenPortalQuestState); };
    QuestCommands::SendHiddenQuestAccept(43, 1);
    Wait(0.1);
    EXPECT_EQ(state(), std::pair(1, 1));
    Kill(Bee);
    EXPECT_EQ(Held(HIDDEN_PORTAL_QUEST)->CurQuestCount_01(), 1);
    QuestCommands::SendHiddenQuestAcceptAfterGiveUp(43, 1);
    Wait(0.2);
    EXPECT_EQ(Held(HIDDEN_PORTAL_QUEST)->CurQuestCount_01(), 0);
    QuestCommands::SendQuestGiveUpReq(Held(HIDDEN_PORTAL_QUEST));
    Wait(0.1);
    EXPECT_FALSE(Held(HIDDEN_PORTAL_QUEST));
    EXPECT_EQ(state(), std::pair(0, 0));
}

TEST_F(QuestsTest, TutorialQuestNeedsOneMoreKill) {
    Join({.level = 10, .map = 102});
    static QuestData lesson;
    lesson = *Row(8001);
    lesson.quest_id = 1;
    lesson.quest_type = 3;
    lesson.quest_complete_count_01 = 1;
    Quests().AcceptQuest(std::make_shared<DCharQuest>(TUTORIAL, &lesson, -1, 0));
    Wait(1);
    Kill(Slime);
    EXPECT_EQ(Held(TUTORIAL)->StateType, eQuestState::PROCESS);
    Kill(Bee);
    EXPECT_EQ(Held(TUTORIAL)->StateType, eQuestState::FULFILL_CONDITION);
}
