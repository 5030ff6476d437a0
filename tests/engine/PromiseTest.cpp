/*
 * Checks how results and failures travel through chains of promises, with Shop writing down in
 * seen which handlers ran and in which order. Buy builds the chain that several tests share:
 * payment supplies the first number, answer the second, and a failure at either place jumps to the
 * Catch. Shop also serves as the owner of handlers, so destroying its object shows what happens to
 * the rest of a chain. The fixture collects log output in logged, where a rejection that nobody
 * handled turns up.
 */
#include "engine/Promise.h"

#include "engine/Clock.h"
#include "engine/Scene.h"
#include "tests/support/ground/LoggedErrors.h"

#include <gtest/gtest.h>

namespace {

struct Shop : Component {
    std::string seen;
    void Bought(int count) { seen += "bought " + std::to_string(count) + " "; }
    void Unlock() { seen += "unlocked "; }
    void Failed(const Failure& failure) {
        // An ArgumentError shows up with the name of its argument, another failure with its
        // message.
        const auto* error = failure.As<ArgumentError>();
        seen += "failed " + (error ? error->argument : failure.Message()) + " ";
    }
};

class PromiseTest : public testing::Test {
protected:
    PromiseTest() {
        PlatformLog::SetReceiver([this](LogKind, std::string_view text) { logged += text; });
    }
    // The receiver captures this, so it must not outlive the fixture.
    ~PromiseTest() { PlatformLog::SetReceiver(nullptr); }
    /// A purchase in several steps, as in the shops.
    void Buy(const Promise<int>& payment) {
        Shop* self = shop.Get();
        // Doubles the payment or rejects the chain by throwing. With 5 paid and an answer of 1,
        // the second step gets 10 and passes on 10 + 1 = 11. Unlock stands after the Catch, so it
        // runs in both cases.
        payment.Then(self, [](int paid) { return paid > 0 ? paid * 2 : throw ArgumentError("nothing paid", "paid"); })
            .Then(self,
                  [this](int count) { return answer.Then(nullptr, [count](int bonus) { return count + bonus; }); })
            .Then(self, &Shop::Bought)
            .Catch(self, [self](const Failure& failure) { self->Failed(failure); })
            .Then(self, &Shop::Unlock);
    }
    // Stands before shop, because members are built in this order and the scene object is created
    // with the engine running.
    Engine engine;
    std::string logged;
    Ref<Shop> shop = SceneObject::Create("shop")->Add<Shop>();
    Promise<int> answer;
};

TEST_F(PromiseTest, StepsFollowInTheMomentOfEachResult) {
    Promise<int> payment;
    Buy(payment);
    payment.Resolve(5);
    EXPECT_EQ(shop->seen, "");
    answer.Resolve(1);
    EXPECT_EQ(shop->seen, "bought 11 unlocked ");
    payment.Resolve(6); // only the first result counts
    payment.Reject(AbsentError("late"));
    EXPECT_EQ(shop->seen, "bought 11 unlocked ");
    Buy(Promise<int>::Resolved(1)); // already resolved, so it runs immediately
    EXPECT_EQ(shop->seen, "bought 11 unlocked bought 3 unlocked ");
}

// A Catch that returns normally ends the failure, so Unlock follows it each time and nothing is
// left to log.
TEST_F(PromiseTest, FailuresSkipToTheNextCatch) {
    Buy(Promise<int>::Resolved(0));
    Buy(Promise<int>::Rejected(AbsentError("no store")));
    EXPECT_EQ(shop->seen, "failed paid unlocked failed no store unlocked ");
    shop->seen.clear();
    answer.Reject();
    Buy(Promise<int>::Resolved(1));
    EXPECT_EQ(shop->seen, "failed no reason given unlocked ");
    EXPECT_EQ(logged, "");
}

TEST_F(PromiseTest, FinallyRunsInBothCasesAndPassesTheResultOn) {
    const auto unlock = [this] { shop->Unlock(); };
    Promise<int>::Resolved(3).Finally(nullptr, unlock).Then(shop.Get(), &Shop::Bought);
    Promise<int>::Rejected(KeyError("x")).Finally(nullptr, unlock).Catch(nullptr, [this](const Failure& failure) {
        shop->Failed(failure);
    });
    EXPECT_EQ(shop->seen, "unlocked bought 3 unlocked failed x ");
}

TEST_F(PromiseTest, HandlersEndWithTheirOwner) {
    Promise<int> payment;
    payment.Then(shop.Get(), [](int) { ADD_FAILURE(); });
    DestroyNow(&shop->Object());
    payment.Resolve(1);
}

TEST_F(PromiseTest, UnhandledRejectionIsLogged) {
    Promise<int>::Rejected(KeyError("sold out")).Then(nullptr, [](int) { ADD_FAILURE(); });
    EXPECT_EQ(logged, "nobody took a rejection: sold out");
}

TEST_F(PromiseTest, WorkersSettleOnTheMainThread) {
    Promise<int> result;
    int got = 0;
    // The value -1 also ends the loop below, so a handler on the wrong thread fails the test
    // instead of hanging it.
    result.Then(nullptr, [&](int value) { got = Engine::IsMainThread() ? value : -1; });
    OnWorker([result] { result.Resolve(8); }).Subscribe(nullptr, [] {});
    while (!got) engine.Frame();
    EXPECT_EQ(got, 8);
}

// With window gone, the first step has no result to pass on: the second Then is skipped although
// its owner still lives, while Finally runs.
TEST_F(PromiseTest, LaterStepsRunEvenIfAHandlersOwnerIsDestroyed) {
    const auto window = SceneObject::Create("window")->Add<Shop>();
    answer.Then(window.Get(), &Shop::Bought)
        .Then(shop.Get(), [] { ADD_FAILURE(); })
        .Finally(shop.Get(), [this] { shop->Unlock(); })
        .Catch(window.Get(), [](const Failure&) { ADD_FAILURE(); });
    DestroyNow(&window->Object());
    answer.Resolve(1);
    EXPECT_EQ(shop->seen, "unlocked ");
    EXPECT_EQ(logged, "");
}

// Here forget drops the fixture's promise in the middle of its own handler, so a value or failure
// taken by reference must stay alive until the handler returns. It leaves a fresh promise, which
// the next step can settle.
TEST_F(PromiseTest, HandlerCanReplaceItsPromise) {
    const auto forget = [this] { answer = {}; };
    answer.Resolve(3);
    answer.Finally(nullptr, forget).Then(shop.Get(), &Shop::Bought);
    answer.Resolve(4);
    answer.Then(nullptr, [&](const int& count) {
        forget();
        shop->Bought(count);
    });
    answer.Reject(KeyError("x"));
    answer.Catch(nullptr, [&](const Failure& failure) {
        forget();
        shop->Failed(failure);
    });
    EXPECT_EQ(shop->seen, "bought 3 bought 4 failed x ");
}

TEST(PromiseFaults, ExceptionInAHandlerIsLoggedUnlessCaught) {
    const Engine engine;
    const auto broken = [] { return Promise<>::Resolved().Then(nullptr, [] { throw KeyError("no such key"); }); };
    broken().Catch(nullptr, [](const Failure&) {});
    EXPECT_TRUE(LoggedErrors().Take().empty());
    // Then doesn't take the rejection, so it reaches the end of the chain and is logged once.
    broken().Then(nullptr, [] {});
    EXPECT_EQ(LoggedErrors().Take().size(), 1u);
}

} // namespace
