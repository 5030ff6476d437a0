/*
 * Checks the guard that lets a window have one request open at a time. A request has two
 * callbacks: the account's applies the reply, and the window's learns the outcome. Both write to
 * heard, so the tests see which were called and in what order.
 */
#include "ground/core/time/TimeScheduler.h"
#include "ground/net/AskAndTell.h"
#include "ground/net/RequestGuard.h"
#include "tests/support/OnlineTest.h"

class RequestGuardTest : public OnlineTest {
protected:
    RequestGuardTest() { EnterField(); }
    // The account's callback records "account", and the window's callback records the outcome.
    std::function<void(const Record&)> account = [this](const Record&) { heard.push_back("account"); };
    std::function<void(const RequestGuard::Answer&)> window = [this](const RequestGuard::Answer& answer) {
        // Indexed by the outcome, so the order must match the values of the enum.
        constexpr const char* names[] = {"success", "refused", "not sent", "late", "lost"};
        heard.push_back(names[static_cast<int>(answer.outcome)]);
    };
    bool Ask() { return guard->Ask(Protocol::FRIEND_LIST, {}, account, window); }
    // Held by a pointer so that a test can destroy it while a request is open.
    std::unique_ptr<RequestGuard> guard = std::make_unique<RequestGuard>();
    using Told = std::vector<std::string>;
};

TEST_F(RequestGuardTest, AllowsOneRequestUntilItsReply) {
    Unanswered({Protocol::FRIEND_LIST});
    EXPECT_TRUE(Ask());
    // A blocked Ask only returns false. Neither callback is called, as the list below shows.
    EXPECT_FALSE(Ask());
    Arrive(Protocol::FRIEND_LIST);
    EXPECT_EQ(Heard(), (Told{"account", "success"}));

    EXPECT_TRUE(Ask());
    Arrive(Protocol::FRIEND_LIST, ResultCode::NOT_ENOUGHT_GOLD);
    // A refused request changes nothing in the account, so only the window is told.
    EXPECT_EQ(Heard(), Told{"refused"});
    EXPECT_TRUE(guard->IsOpen());
}

TEST_F(RequestGuardTest, AskAndTellReportsABlockedRequest) {
    Unanswered({Protocol::FRIEND_LIST});
    AskAndTell(*guard, Protocol::FRIEND_LIST, {}, account, window);
    EXPECT_EQ(Heard(), Told{});
    // The guard blocks other commands too, and the open request isn't disturbed by the attempt.
    AskAndTell(*guard, Protocol::PVP_RANK_FRIEND_LIST, {}, account, window);
    EXPECT_EQ(Heard(), Told{"not sent"});
    Arrive(Protocol::FRIEND_LIST);
    EXPECT_EQ(Heard(), (Told{"account", "success"}));
}

TEST_F(RequestGuardTest, LateReplyStillUpdatesTheAccount) {
    Unanswered({Protocol::FRIEND_LIST});
    Ask();
    // These 31 frames of one second each pass the time limit.
    for (int second = 0; second <= 30; second++) Frame(1);
    EXPECT_EQ(Heard(), Told{"late"});
    EXPECT_TRUE(guard->IsOpen());
    Arrive(Protocol::FRIEND_LIST);
    EXPECT_EQ(Heard(), (Told{"account", "success"}));

    Ask();
    guard = nullptr; // as when the window is closed
    Arrive(Protocol::FRIEND_LIST);
    EXPECT_EQ(Heard(), Told{"account"});
}

TEST_F(RequestGuardTest, OpensWhenTheConnectionRestarts) {
    Unanswered({Protocol::FRIEND_LIST});
    Ask();
    Net().reset(true);
    EXPECT_EQ(Heard(), Told{"lost"});
    EXPECT_TRUE(guard->IsOpen());
    Net().socketInfoDatas.RemoveAll();
    Ask();
    EXPECT_EQ(Heard(), Told{"not sent"});
    EXPECT_TRUE(guard->IsOpen());
}
