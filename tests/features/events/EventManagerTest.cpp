#include "game/events/EventManager.h"
#include "game/hub/MultiGameManager.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/events/Happened.h"
#include "sample/server/events/LoginRewards.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

namespace {

using testing::ElementsAre;
using enum E_GAME_EVENT_TYPE;

class EventManagerTest : public FieldTest {
protected:
    static EventManager& Events() { return *EventManager::Instance(); }
    void Ask() {
        Events().Init();
        Hear();
    }
    void Hear() {
        Frame(0);
        Settle();
        Frame(0);
    }
    static GoalEventInfo& Season(int season) {
        return *std::ranges::find(Events().goalEventInfo, season, &GoalEventInfo::season);
    }
};

TEST_F(EventManagerTest, EventListIsSortedWithoutDuplicates) {
    Join();
    int shown = 0;
    Events().InitedEvent.Add(nullptr, [&] { shown++; });
    Events().Init(false, [this] { heard.push_back("first"); });
    Events().RequestEventList(true, [this] { heard.push_back("second"); }, -1);
    Hear();
    EXPECT_THAT(Heard(), ElementsAre("first", "second"));
    EXPECT_EQ(shown, 2);
    EXPECT_EQ(Events().SortedEventDataList.size(), 14);
    EXPECT_TRUE(std::ranges::is_sorted(Events().SortedEventDataList, {}, [](auto& event) { return event->uiPos; }));
    EXPECT_EQ(Events().EventDataList[Goal].size(), 2);
    EXPECT_EQ(Events().maxBoxGachaCnt, 10);
    EXPECT_TRUE(Events().isInitedBox);

    // An unreadable list changes nothing; a refusal means that the events aren't loaded.
    ChangeAnswer(Protocol::REQUEST_EVENT_LIST, [](auto&, auto&, GSObject& reply) {
        reply.GetGSArray("2")->AddGSObject(Keys({{"2", 5}}));
    });
    ExpectError("event");
    Events().RequestEventList(false, {}, 1);
    Hear();
    EXPECT_EQ(Events().SortedEventDataList.size(), 14);
    ChangeAnswer(Protocol::REQUEST_EVENT_LIST, [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_EXISTS}; });
    Events().Init(false, [this] { heard.push_back("refused"); });
    Hear();
    EXPECT_THAT(Heard(), ElementsAre("refused"));
    EXPECT_FALSE(Events().isInited);
}

TEST_F(EventManagerTest, GoalsAreReachedAndClaimedInOrder) {
    Join();
    Ask();
    constexpr int hammer = 2;
    const auto mark = [] { return Events().EventDataList[Goal][1]->isConditionClear; };
    EXPECT_EQ(Season(hammer).id, 911);
    EXPECT_FALSE(mark());
    for (int i = 0; i < 4; i++) {
        Events().CheckGoalEventCount(AchieveContentType::EVENT_EQUIP_ENCHANT, 1);
        OnServer([](::User& user) { Happened(user, Deeds::ItemEnchant); });
    }
    EXPECT_TRUE(mark());
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::EVENT));

    std::vector<std::pair<int, int>> claims;
    Events().GetRewardGoalEvent.Add(nullptr, [&](int claimed, int next) { claims.push_back({claimed, next}); });
    const int gold = Own().Gold();
    for (int i = 0; i < 2; i++) { // a double tap
        Events().RequestGoalEventReward(Season(hammer));
        EXPECT_TRUE(Events().isRequestProtocol());
    }
    Hear();
    EXPECT_EQ(Own().Gold(), gold + 300);
    Events().RequestGoalEventReward(Season(hammer));
    Hear();
    Events().RequestGoalEventReward(Season(hammer)); // refused, as this goal needs five enchants
    Hear();
    EXPECT_EQ(claims, (std::vector<std::pair<int, int>>{{911, 912}, {912, 913}}));
    EXPECT_FALSE(Events().isRequestProtocol());
    EXPECT_EQ(Season(hammer).id, 913);

    Protocol::USER_INFO->Send(Keys({{"1", uint8_t{2}}}), [](bool, const Record& reply, const ResultCode* code) {
        MultiGameManager::Instance()->onResponseUserInfo(true, reply, code);
    });
    Hear();
    EXPECT_EQ(Season(hammer).id, 913);
    EXPECT_EQ(Season(hammer).value, 4);
}

TEST_F(EventManagerTest, LastRunningSeasonDecidesAboutTheMark) {
    Join();
    Ask();
    Events().ClearGoalEvents();
    for (int i = 0; i < 3; i++) Events().CreateGoalEventAndSetInProgress(i < 2);
    // The first event needs 10 enchants, the second only one.
    for (int i = 0; i < 3; i++) Events().SetGoalEventInfo(i, 2, 914 - i * 3, 0);
    EXPECT_EQ(Events().goalEventInfo[2].season, 0) << "this event isn't running";
    Events().CheckGoalEventCount(AchieveContentType::EVENT_EQUIP_ENCHANT, 2);
    EXPECT_TRUE(Events().EventDataList[Goal][1]->isConditionClear);
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::EVENT));
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::EVENT);
    std::swap(Events().goalEventInfo[0].id, Events().goalEventInfo[1].id);
    Events().CheckGoalEventCount(AchieveContentType::EVENT_EQUIP_ENCHANT, 2);
    EXPECT_FALSE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::EVENT));
}

TEST_F(EventManagerTest, BoxCanBeEmptied) {
    constexpr int ticket = 3411, all = 10 * 11 / 2, hat = 2221;
    Join({.items = {{ticket, all + 1}, {hat}}});
    Ask();
    const auto draw = [&] {
        const auto held = Own().CharItemInfo.GetUserItems(ticket);
        std::vector<int64_t> keys;
        for (const auto& stack : held) keys.push_back(stack->m_nNo);
        Events().RequestBoxGacha(keys, static_cast<int16_t>(Events().boxEventInfo->totalGachaCnt + 1),
                                 [this](bool isSuccess) { heard.push_back(isSuccess ? "drawn" : "refused"); });
    };
    draw();
    draw(); // a double tap
    Hear();
    EXPECT_THAT(Heard(), ElementsAre("drawn"));
    for (int i = 1; i < 10; i++) {
        draw();
        Hear();
    }
    EXPECT_EQ(Heard().size(), 9);
    EXPECT_THAT(Events().boxEventInfo->eventRewardCnt, ElementsAre(1, 2, 3, 4, 0, 0, 0, 0, 0, 0));
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(ticket), 1);
    OnServer([&](::User& user) {
        EXPECT_EQ(Belongings::Of(user).freeDia, AccountDataManager::Instance()->FreeDia());
        EXPECT_EQ(PlayedBy(user).gold, Own().Gold());
        EXPECT_EQ(std::ranges::count(PlayedBy(user).items, hat, &OwnedItem::id), 1)
            << "the hat wasn't used as a ticket";
    });
    draw();
    Hear();
    EXPECT_TRUE(Heard().empty()) << "for an empty box, no request is sent";
}

TEST_F(EventManagerTest, ScoresAndStepsAreLoadedWithTheList) {
    Join();
    OnServer([](::User& user) {
        Happened(user, Deeds::DiaSpending, 150);
        user.account->Of<EventScores>()[Payback].claimed = 0b101;
    });
    Ask();
    const StepByStepEvent& event = Events().paybackEvent;
    EXPECT_EQ(event.currScore, 150);
    EXPECT_EQ(event.currStepLevel, 1);
    EXPECT_TRUE(event.canGotoNextStep());
    EXPECT_TRUE(event.finalStep()->IsAcquired);
    EXPECT_FALSE(Events().accumulatedChargeEvent.canGotoNextStep());
    Events().Init(true, {}); // the draw shops load the events in this way; the reply doesn't contain the claimed steps
    Hear();
    EXPECT_EQ(event.currStepLevel, 1);
    EXPECT_TRUE(event.finalStep()->IsAcquired);
}

TEST_F(EventManagerTest, StepIsClaimedOnceAndSentByMail) {
    Join();
    OnServer([](::User& user) { Happened(user, Deeds::Charge, 300); });
    Ask();
    StepByStepEvent& event = Events().accumulatedChargeEvent;
    const auto claim = [&] {
        event.Request_RecevingGift();
        event.Request_RecevingGift();
        Hear();
        while (!Popups().empty()) Popup().Close();
    };
    claim();
    EXPECT_EQ(event.currStepLevel, 1);
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL));
    claim();
    claim(); // refused, as the third step needs a score of 1,000
    EXPECT_EQ(event.currStepLevel, 2);
    OnServer([](::User& user) { EXPECT_EQ(user.account->Of<Mailbox>().letters.size(), 3); });
    Ask();
    EXPECT_EQ(event.currStepLevel, 2);
}

TEST_F(EventManagerTest, LoginEventsHandleAnyReply) {
    Join();
    const auto season = [](int64_t start) {
        return Keys({{"1", 1}, {"2", uint8_t{14}}, {"4", start}, {"5", start + 1000}});
    };
    const auto answer = [&](std::vector<GSObject::Entry> entries) {
        server.Do([&](World& world) {
            world.answers[Protocol::REQUEST_LOGIN_EVENT_INFO] = [entries](auto&, auto&, GSObject& reply) {
                for (const auto& [key, value] : entries) reply.Put(key, value);
            };
        });
        Events().RequestAllocationEventInfo([this] { heard.push_back("allocation"); });
        Events().RequestLoginBonusEventInfo([this](bool exists) { heard.push_back(exists ? "bonus" : "no bonus"); });
        Hear();
    };
    const int64_t now = Clock::UtcMilliseconds();
    answer({{"1", 4}, {"2", season(now)}, {"3", 2}, {"4", -2}, {"5", season(now - 500)}, {"6", season(now - 9000)}});
    EXPECT_THAT(Heard(), ElementsAre("allocation", "bonus"));
    EXPECT_EQ(Events().curRewardedStep, 4);
    EXPECT_EQ(Events().curAllocationRewardedStep, INT_MAX);
    EXPECT_TRUE(Events().hasNextSeason);
    EXPECT_TRUE(Events().IsValidNextAllocationEventSeason());
    Frame(2);
    EXPECT_FALSE(Events().IsValidNextAllocationEventSeason()) << "the season has ended";

    answer({{"5", season(now)}});
    EXPECT_THAT(Heard(), ElementsAre("allocation", "no bonus"));
    EXPECT_FALSE(Events().hasNextSeason);
    EXPECT_TRUE(Events().curAllocationEventData);

    ExpectError("login event");
    answer({{"2", Keys({{"1", std::string("?")}})}, {"6", Keys({{"1", std::string("?")}})}});
    EXPECT_THAT(Heard(), ElementsAre("allocation", "no bonus"));
    LoseConnection();
    Events().RequestLoginBonusEventInfo([this](bool exists) { heard.push_back(exists ? "bonus" : "no bonus"); });
    EXPECT_THAT(Heard(), ElementsAre("no bonus"));
}

TEST_F(EventManagerTest, DailyGiftsLeadToTheNextSeason) {
    Join();
    const auto ask = [this] {
        Events().RequestAllocationEventInfo([] {});
        Events().RequestLoginBonusEventInfo([](bool) {});
        Hear();
    };
    OnServer([](::User& user) {
        LoginRewards& own = user.account->Of<LoginRewards>();
        own.isPaused = false;
        for (int day = 0; day < 16; day++) {
            own.day = 0;
            GrantLoginRewards(user, *Keys({}));
        }
        EXPECT_EQ(user.account->Of<Mailbox>().letters.size(), 7 + 7 + 16)
            << "letters of the bonus, the season and the attendance";
    });
    ask();
    EXPECT_EQ(Events().curRewardedStep, 7);
    EXPECT_EQ(Events().loginBonusEvent->rewardList.size(), 7);
    EXPECT_EQ(Events().curAllocationRewardedStep, 7);
    EXPECT_TRUE(Events().hasNextSeason);
    EXPECT_FALSE(Events().IsValidNextAllocationEventSeason());

    OnServer([](::User& user) { user.account->Of<LoginRewards>().seasonBegan -= 7; }); // started a week earlier
    ask();
    EXPECT_TRUE(Events().IsValidNextAllocationEventSeason());
    Protocol::REQUEST_ALLOC_LOGIN_EVENT_REALLOC->Send();
    Hear();
    ask();
    EXPECT_EQ(Events().curAllocationRewardedStep, 0);
    EXPECT_FALSE(Events().IsValidNextAllocationEventSeason());
}

} // namespace
