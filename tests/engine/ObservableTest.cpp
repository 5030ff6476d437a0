#include "engine/Clock.h"
#include "engine/Observable.h"
#include "engine/PerRun.h"
#include "engine/Scene.h"
#include "engine/Workers.h"

#include <gtest/gtest.h>
#include <latch>
#include <thread>

namespace {

struct Watcher : Component {
    std::string seen;
    void Number(int n) { seen += std::to_string(n) + " "; }
    void Now() { seen += "now "; }
};

class ObservableTest : public testing::Test {
protected:
    ObservableTest() { Clock::Hold(); }
    void Frame(double seconds = 0.02) {
        Clock::Advance(seconds);
        engine.Frame();
    }
    /// Runs frames until the results of other threads have arrived.
    void FramesUntil(const std::function<bool()>& done) {
        for (int i = 0; !done() && i < 1'000'000; i++) {
            engine.Frame();
            std::this_thread::yield();
        }
        ASSERT_TRUE(done());
    }
    Ref<Watcher> Create() { return SceneObject::Create("w")->Add<Watcher>(); }
    /// Subscribes and records everything that it receives.
    template <class T> Subscription Record(const Observable<T>& source) {
        return source.Subscribe(
            nullptr, [this](const T& value) { seen += TextOf(value) + " "; },
            [this](const Failure& failure) { seen += "failed: " + failure.Message(); }, [this] { seen += "end"; });
    }
    static std::string TextOf(int n) { return std::to_string(n); }
    static std::string TextOf(Unit) { return "now"; }
    static std::string TextOf(const std::vector<int>& all) {
        std::string text;
        for (int each : all) text += std::to_string(each) + ",";
        return text;
    }
    Engine engine;
    std::string seen;
};

TEST_F(ObservableTest, SubscriptionEndsWithItsOwnerOrByDispose) {
    Subject<int> subject;
    auto first = Create(), second = Create();
    subject.Subscribe(first.Get(), &Watcher::Number);
    const Subscription now = subject.Subscribe(second.Get(), &Watcher::Now);
    subject.Next(1);
    EXPECT_EQ(first->seen, "1 ");
    EXPECT_EQ(second->seen, "now ");
    DestroyNow(&first->Object());
    subject.Next(2);
    now.Dispose();
    subject.Next(3);
    EXPECT_EQ(second->seen, "now now ");
    EXPECT_FALSE(subject.HasObservers());
}

TEST_F(ObservableTest, SubscribersCanSubscribeAndDisposeDuringACall) {
    auto subject = std::make_unique<Subject<int>>();
    Subscriptions group;
    int later = 0;
    group.Add(subject->Subscribe(nullptr, [&](int n) {
        group.Dispose(); // ends this subscription and the next one
        subject->Subscribe(nullptr, [&](int late) { later = late; });
        if (n == 2) subject.reset();
    }));
    group.Add(subject->Subscribe(nullptr, [&](int) { ADD_FAILURE(); }));
    subject->Next(1);
    EXPECT_EQ(later, 0);
    subject->Next(3);
    EXPECT_EQ(later, 3);
    group.Add(subject->Subscribe(nullptr, [&](int) { subject.reset(); }));
    subject->Next(4);
    EXPECT_FALSE(subject);
}

TEST_F(ObservableTest, NoValuesFollowTheEndAndLateSubscribersGetOnlyTheEnd) {
    Subject<int> subject;
    Record<int>(subject);
    subject.Complete();
    subject.Next(1);
    Record<int>(subject);
    EXPECT_EQ(seen, "endend");
    seen.clear();
    Subject<int> failing;
    Record<int>(failing);
    failing.Fail(OutOfRangeError("full"));
    failing.Complete();
    EXPECT_EQ(seen, "failed: full");
}

TEST_F(ObservableTest, ExceptionInAStepIsAFailureButInASubscriberOnlyLogged) {
    Subject<int> subject;
    Record(subject.Select([](int n) { return 12 / (n ? n : throw ArgumentError("zero")); }));
    int errors = 0;
    PlatformLog::SetReceiver([&](LogKind, std::string_view) { errors++; });
    subject.Subscribe(nullptr, [](int) { throw AbsentError("gone"); });
    subject.Next(4);
    subject.Next(0);
    subject.Next(1);
    PlatformLog::SetReceiver(nullptr);
    EXPECT_EQ(seen, "3 failed: zero");
    EXPECT_EQ(errors, 3);
}

TEST_F(ObservableTest, StepsBetweenSourceAndSubscriber) {
    Subject<int> numbers, more;
    auto merged =
        Merge<int>({numbers.Where([](int n) { return n % 2 == 0; }), more.Do([&](int) { seen += "before "; })});
    Record(merged.First());
    numbers.Next(1);
    EXPECT_EQ(seen, "");
    more.Next(7);
    numbers.Next(2);
    EXPECT_EQ(seen, "before 7 end");
    EXPECT_FALSE(numbers.HasObservers());
    EXPECT_FALSE(more.HasObservers());

    seen.clear();
    Record(merged);
    numbers.Complete();
    more.Next(9);
    more.Complete();
    EXPECT_EQ(seen, "before 9 end");
}

TEST_F(ObservableTest, WhenAllReturnsTheLastValueOfEachInOrder) {
    Subject<int> a, b;
    Record(WhenAll<int>({a, b, Observable<int>::Empty()}));
    b.Next(2);
    b.Complete();
    a.Next(5);
    a.Next(1);
    EXPECT_EQ(seen, "");
    a.Complete();
    EXPECT_EQ(seen, "1,2,0, end");
    seen.clear();
    Subject<int> c, d;
    Record(WhenAll<int>({c, d}));
    d.Fail(KeyError("no such key"));
    EXPECT_EQ(seen, "failed: no such key");
    EXPECT_FALSE(c.HasObservers());
}

TEST_F(ObservableTest, PropertyReportsItsValueAndEachChange) {
    ReactiveProperty<int> level(1);
    Record<int>(level);
    level.SetValue(1);
    level.SetValue(2);
    level.SetValueAndNotify(2);
    EXPECT_EQ(seen, "1 2 2 ");
    level.Subscribe(nullptr, [&](int n) {
        if (n == 3) level.SetValue(4);
    });
    int last = 0;
    level.Subscribe(nullptr, [&](int n) { last = n; });
    level.SetValue(3);
    EXPECT_EQ(last, 4); // a late subscriber must not get an old value last
}

TEST_F(ObservableTest, TimersRunOnGameOrRealTime) {
    Record(Timer(1));
    const Subscription cancelled = Record(RealTimer(1));
    Clock::SetScale(0);
    Frame(0.9);
    EXPECT_EQ(seen, "");
    Record(RealTimer(0.5f));
    cancelled.Dispose();
    Frame(0.6);
    EXPECT_EQ(seen, "now end");
    Clock::SetScale(1);
    Frame(0.9);
    EXPECT_EQ(seen, "now end");
    Frame(0.2);
    EXPECT_EQ(seen, "now endnow end");
}

TEST_F(ObservableTest, TimeOutFailsIfNoValueArrivesInTime) {
    Subject<int> slow, quick;
    Record(slow.TimeOut(2));
    Record(quick.TimeOut(2));
    Frame(1);
    quick.Next(1);
    Clock::SetScale(0); // as while the phone is asleep
    Frame(60);
    Clock::SetScale(1);
    EXPECT_EQ(seen, "1 ");
    Frame(1.1);
    quick.Next(2);
    slow.Next(3);
    EXPECT_EQ(seen, "1 failed: nothing came within 2.000000 seconds2 ");
}

TEST_F(ObservableTest, EventsAsValues) {
    static PerRun<Signal<int, std::string>> pair;
    static PerRun<Signal<>> plain;
    int calls = 0;
    auto owner = Create();
    FromSignal([] { return &*plain; }).Subscribe(owner.Get(), &Watcher::Now);
    auto disposed =
        FromSignal([] { return &*pair; }).Subscribe(nullptr, [&](const std::tuple<int, std::string>& value) {
            calls += std::get<0>(value) + static_cast<int>(std::get<1>(value).size());
        });
    (*plain)();
    (*pair)(3, "four");
    disposed.Dispose();
    (*pair)(3, "four");
    EXPECT_EQ(owner->seen, "now ");
    EXPECT_EQ(calls, 7);
}

TEST_F(ObservableTest, FirstTakesOneValueEvenIfItCausesAnother) {
    Subject<int> subject;
    subject.First().Subscribe(nullptr, [&](int n) {
        seen += TextOf(n);
        if (n == 1) subject.Next(2);
    });
    subject.Next(1);
    EXPECT_EQ(seen, "1");
}

TEST_F(ObservableTest, SubscriberCanReleaseTheObserverDuringACall) {
    std::optional<Observer<int>> waiting;
    const Observable<int> request([&](const Observer<int>& out) { waiting = out; });
    request.Subscribe(nullptr, [&](int n) {
        waiting.reset();
        seen += TextOf(n);
    });
    waiting->Next(1);
    EXPECT_EQ(seen, "1");

    std::shared_ptr<void> dropsIt(nullptr, [&](void*) { waiting.reset(); });
    request.Subscribe(nullptr, [dropsIt = std::move(dropsIt)](int) {});
    waiting->Complete();
    EXPECT_FALSE(waiting);
}

TEST_F(ObservableTest, SourceIsNotifiedWhenTheOwnerIsDestroyed) {
    std::optional<Observer<int>> waiting;
    const Observable<int> request([&](const Observer<int>& out) {
        waiting = out;
        out.AtEnd([&] { seen += "called off"; });
    });
    auto owner = Create();
    const auto held = std::make_shared<int>();
    request.First().Subscribe(owner.Get(), [held] {});
    Frame();
    EXPECT_EQ(seen, "");
    Destroy(&owner->Object());
    Frame();
    EXPECT_EQ(seen, "called off");
    EXPECT_EQ(held.use_count(), 1);
    waiting.reset();
}

TEST_F(ObservableTest, EndCallbackCanUseTheSubject) {
    Subject<int> subject;
    const Observable<int> watched([&](const Observer<int>& out) {
        out.AtEnd([&] { subject.Next(7); });
        subject.Start(out.core);
    });
    auto owner = Create();
    watched.Subscribe(owner.Get(), [] {});
    Record<int>(subject);
    DestroyNow(&owner->Object());
    subject.Subscribe(nullptr, [] {}); // also removes the ended subscriptions
    EXPECT_EQ(seen, "7 ");
}

TEST_F(ObservableTest, EventsReleaseEndedSubscriptions) {
    Signal<> event;
    for (int i = 0; i < 3; i++) FromSignal([&] { return &event; }).Subscribe(nullptr, [] {}).Dispose();
    EXPECT_EQ(event.Count(), 0u);
    auto owner = Create();
    event.Add(owner.Get(), &Watcher::Now);
    EXPECT_FALSE(event.Empty());
    DestroyNow(&owner->Object());
    EXPECT_TRUE(event.Empty());
}

// Routines.

Routine Download(Observer<int> out, int to) {
    for (int i = 1; i <= to; i++) {
        out.Next(i);
        co_yield nullptr;
    }
    if (to == 2) throw AbsentError("broken off");
}

TEST_F(ObservableTest, RoutineRunsAgainForEachSubscription) {
    const auto download = FromRoutine<int>([](Observer<int> out) { return Download(out, 3); });
    const Subscription one = Record(download);
    Frame();
    one.Dispose();
    Record(download);
    for (int i = 0; i < 5; i++) Frame();
    EXPECT_EQ(seen, "1 2 1 2 3 end");
    seen.clear();
    Record(FromRoutine<int>([](Observer<int> out) { return Download(out, 2); }));
    for (int i = 0; i < 5; i++) Frame();
    EXPECT_EQ(seen, "1 2 failed: broken off");
    // the engine ends before this routine does
    Record(FromRoutine<int>([](Observer<int> out) { return Download(out, 100); }));
}

// Other threads.

TEST_F(ObservableTest, WorkersReportOnTheMainThread) {
    Subject<int> progress;
    ReactiveProperty<int> stage;
    bool offMain = false, onMain = true;
    progress.Subscribe(nullptr, [&](int n) {
        onMain &= Engine::IsMainThread();
        seen += std::to_string(n) + " ";
    });
    Record(OnWorker([&] {
        offMain = !Engine::IsMainThread();
        progress.Next(1);
        stage.SetValue(5);
        progress.Next(2);
        return 3;
    }));
    EXPECT_EQ(seen, "");
    FramesUntil([&] { return seen.ends_with("end"); });
    EXPECT_EQ(seen, "1 2 3 end");
    EXPECT_EQ(stage.Value(), 5);
    EXPECT_TRUE(offMain && onMain);
    seen.clear();
    Record(OnWorker([] { throw KeyError("damaged file"); }));
    FramesUntil([&] { return !seen.empty(); });
    EXPECT_EQ(seen, "failed: damaged file");
}

TEST_F(ObservableTest, DestroyedOwnersGetNoResults) {
    std::latch begun(1);
    const auto gone = std::make_shared<std::latch>(1);
    auto owner = Create();
    OnWorker([&begun, gone] {
        begun.count_down();
        gone->wait();
    }).Subscribe(owner.Get(), [] { ADD_FAILURE(); });
    begun.wait();
    DestroyNow(&owner->Object());
    gone->count_down();
    FramesUntil([&] { return gone.use_count() == 1; }); // the job is freed only after its result was handed over
}

TEST_F(ObservableTest, EngineEndWaitsForWorkersAndDropsTheirResults) {
    std::atomic<int> finished = 0;
    std::latch begun(1), ending(1);
    Engine::OnEnding().Add(nullptr, [&] { ending.count_down(); });
    OnWorker([&] {
        begun.count_down();
        ending.wait();
        finished++;
    }).Subscribe(nullptr, [] { ADD_FAILURE(); });
    begun.wait();
    engine.~Engine();
    EXPECT_EQ(finished, 1);
    Workers::Run([&] { finished++; });
    new (&engine) Engine;
    Frame();
    EXPECT_EQ(finished, 1);
}

TEST_F(ObservableTest, EngineEndWaitsEvenForWorkersStartedDuringIt) {
    struct Saver : Component {
        std::function<void()> save;
        void OnDestroy() override { save(); }
    };
    const auto held = std::make_shared<int>();
    std::latch begun(1), ending(1);
    SceneObject::Create("saver")->Add<Saver>()->save = [&] {
        Engine::OnEnding().Add(nullptr, [&] { ending.count_down(); });
        Workers::Run([&, held] {
            begun.count_down();
            ending.wait();
        });
        begun.wait();
    };
    engine.~Engine();
    EXPECT_EQ(held.use_count(), 1);
    new (&engine) Engine;
}

} // namespace
