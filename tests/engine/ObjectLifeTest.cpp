#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Listeners.h"
#include "engine/PerRun.h"
#include "engine/Scene.h"
#include "tests/support/ground/LoggedErrors.h"

#include <gtest/gtest.h>

namespace {

std::string seen; // the lifecycle methods in the order of their calls

struct Recorder : Component {
    std::string tag;
    void OnWake() override { Say("wake"); }
    void OnEnable() override { Say("enable"); }
    void OnStart() override { Say("start" + tag); }
    void OnFrame() override { Say("frame"); }
    void OnDisable() override { Say("disable"); }
    void OnDestroy() override { Say("destroy"); }
    static void Say(const std::string& what) { seen += what + " "; }
};

struct Act : Component { // calls a function in OnFrame
    std::function<void(Act&)> act;
    int frames = 0;
    void OnFrame() override {
        frames++;
        if (act) act(*this);
    }
};

struct Hooked : Component { // calls functions in other lifecycle methods
    std::function<void()> wake, disable, destroy;
    void OnWake() override { Do(wake); }
    void OnDisable() override { Do(disable); }
    void OnDestroy() override { Do(destroy); }
    static void Do(const std::function<void()>& what) {
        if (what) what();
    }
};

class ObjectLife : public testing::Test {
protected:
    ObjectLife() {
        seen.clear();
        Clock::Hold();
    }
    void Frame(double seconds = 0.02) {
        Clock::Advance(seconds);
        engine.Frame();
    }
    Engine engine;
};

TEST_F(ObjectLife, LifecycleMethodsRunInOrder) {
    auto object = SceneObject::Create("a");
    auto recorder = object->Add<Recorder>();
    EXPECT_EQ(seen, "wake enable ");
    recorder->tag = "!"; // set after adding the component, but before it starts
    Frame();
    recorder->SetEnabled(false);
    Frame();
    recorder->SetEnabled(true);
    Frame();
    Destroy(object);
    EXPECT_TRUE(object); // destroyed only at the end of the frame
    Frame();
    EXPECT_FALSE(object);
    EXPECT_FALSE(recorder);
    EXPECT_EQ(seen, "wake enable start! frame disable enable frame frame disable destroy ");
}

TEST_F(ObjectLife, WakesWhenItsObjectFirstBecomesActive) {
    auto parent = SceneObject::Create("parent");
    parent->SetActive(false);
    auto child = SceneObject::Create("child", parent);
    child->Add<Recorder>();
    EXPECT_TRUE(child->ActiveSelf());
    EXPECT_FALSE(child->ActiveInScene());
    Frame();
    EXPECT_EQ(seen, "");
    parent->SetActive(true);
    parent->SetActive(false);
    Frame();
    EXPECT_EQ(seen, "wake enable disable "); // the object had no frame, so it was never started
    parent->SetActive(true);
    Frame();
    EXPECT_EQ(seen, "wake enable disable enable start frame ");
}

TEST_F(ObjectLife, WholeTreeChangesActivityBeforeAnyCallback) {
    auto window = SceneObject::Create("window");
    window->SetActive(false);
    auto logic = window->Add<Hooked>();
    auto button = SceneObject::Create("button", window);
    button->Add<Act>();
    logic->wake = [&] { seen += window->GetInChildren<Act>() && button->ActiveInScene() ? "found " : "missed "; };
    logic->disable = [&] { seen += button->ActiveInScene() ? "on" : "off"; };
    window->SetActive(true);
    window->SetActive(false);
    EXPECT_EQ(seen, "found off");
}

TEST_F(ObjectLife, ComponentsWakeEvenIfOneRemovesItself) {
    auto object = SceneObject::Create("a");
    object->SetActive(false);
    auto first = object->Add<Hooked>();
    first->wake = [&] { DestroyNow(first); };
    object->Add<Recorder>();
    object->SetActive(true);
    EXPECT_EQ(seen, "wake enable ");
}

TEST_F(ObjectLife, ObjectCanDestroyItselfOrItsParentDuringDestruction) {
    for (const auto moment : {&Hooked::disable, &Hooked::destroy})
        for (const bool parentToo : {false, true}) {
            seen.clear();
            auto parent = SceneObject::Create("parent");
            auto child = SceneObject::Create("child", parent);
            (*child->Add<Hooked>()).*moment = [&] { DestroyNow(parentToo ? parent : child); };
            auto recorder = child->Add<Recorder>();
            DestroyNow(child);
            EXPECT_FALSE(child || recorder);
            EXPECT_EQ(!parent, parentToo);
            Frame(); // must free each destroyed object only once
            EXPECT_EQ(seen, "wake enable disable destroy ");
        }
}

TEST_F(ObjectLife, ChildMovedOutOfADestroyedTreeSurvives) {
    auto list = SceneObject::Create("list"), pool = SceneObject::Create("pool");
    auto slot = SceneObject::Create("slot", list);
    auto recorder = SceneObject::Create("icon", slot)->Add<Recorder>();
    list->Add<Hooked>()->destroy = [&] { slot->SetParent(pool); };
    DestroyNow(list);
    Frame();
    ASSERT_TRUE(recorder);
    EXPECT_TRUE(recorder->ActiveAndEnabled());
    EXPECT_EQ(seen.find("destroy"), seen.npos);
}

TEST_F(ObjectLife, CallbackCanReplaceItself) {
    std::function<void()> click;
    click = Bound(nullptr, [&click, text = std::string(100, 'x')] {
        click = nullptr;
        seen = text;
    });
    click();
    EXPECT_EQ(seen.size(), 100u);
}

TEST_F(ObjectLife, SecondEngineThrows) { EXPECT_THROW(Engine(), NotSupportedError); }

TEST_F(ObjectLife, ExceptionInAWaitEndsTheRoutine) {
    ExpectError("AbsentError");
    struct Broken {
        explicit Broken(Ref<SceneObject> watched) : watched(watched) {}
        Ref<SceneObject> watched;
        bool keepWaiting() const { return watched->ActiveSelf(); }
    };
    struct Waiter : Component {
        Routine Wait(Ref<SceneObject> watched) {
            co_yield Broken(watched);
            seen += "went on";
        }
    };
    auto watched = SceneObject::Create("watched");
    auto waiter = SceneObject::Create("waiter")->Add<Waiter>();
    const Yield end = waiter->StartRoutine(waiter->Wait(watched));
    DestroyNow(watched);
    EXPECT_NO_THROW(Frame());
    EXPECT_TRUE(end.done());
    EXPECT_EQ(seen, "");
}

TEST_F(ObjectLife, RefsAreNullAfterDestruction) {
    static PerRun<Ref<Recorder>> stored;
    auto object = SceneObject::Create("a");
    auto below = SceneObject::Create("b", object);
    *stored = below->Add<Recorder>();
    const int id = below->InstanceId();
    std::vector<Ref<SceneObject>> pool{object, below};
    DestroyNow(object);
    EXPECT_FALSE(*stored);
    EXPECT_FALSE(pool[0]);
    EXPECT_EQ(pool[1], nullptr);
    EXPECT_THROW((*stored)->SetEnabled(true), AbsentError);
    auto next = SceneObject::Create("c"); // may reuse the memory, but has another id
    EXPECT_FALSE(pool[1]);
    EXPECT_NE(next->InstanceId(), id);
    EXPECT_EQ(pool[1].InstanceId(), id);
}

TEST_F(ObjectLife, ComponentCanDestroyItselfAndOthersInOnFrame) {
    auto first = SceneObject::Create("first")->Add<Act>();
    auto second = SceneObject::Create("second")->Add<Act>();
    auto third = SceneObject::Create("third")->Add<Act>();
    first->act = [&](Act& self) {
        DestroyNow(&second->Object());
        DestroyNow(&self.Object());
        self.frames = 100; // memory is freed only at the end of the frame
        SceneObject::Create("fourth")->Add<Act>()->act = [&](Act& fourth) { third->frames += 1000 * fourth.frames; };
    };
    Frame();
    EXPECT_FALSE(first);
    EXPECT_FALSE(second);
    EXPECT_EQ(third->frames, 1);
    Frame();
    EXPECT_EQ(third->frames, 1002); // the new object runs after the third
}

TEST_F(ObjectLife, ExceptionStaysWithinItsComponent) {
    int errors = 0;
    PlatformLog::SetReceiver([&](LogKind kind, std::string_view) { errors += kind == LogKind::Exception; });
    auto bad = SceneObject::Create("bad")->Add<Act>();
    auto good = SceneObject::Create("good")->Add<Act>();
    bad->act = [](Act&) { Ref<SceneObject>()->SetActive(true); };
    Frame();
    Frame();
    PlatformLog::SetReceiver(nullptr);
    EXPECT_EQ(good->frames, 2);
    EXPECT_EQ(errors, 2);
}

TEST_F(ObjectLife, DestroyedAfterGameSeconds) {
    auto object = SceneObject::Create("a");
    Destroy(object, 1);
    Frame(0.9);
    EXPECT_TRUE(object);
    Clock::SetScale(0);
    Frame(5);
    EXPECT_TRUE(object);
    Clock::SetScale(1);
    Frame(0.2);
    EXPECT_FALSE(object);
}

TEST_F(ObjectLife, EngineEndResetsAllStatics) {
    static PerRun<int> count{7};
    *count = 9;
    seen.clear();
    Ref<SceneObject> object = SceneObject::Create("a");
    object->Add<Recorder>();
    for (int i = 0; i < 200; i++) SceneObject::Create("one of many");
    engine.~Engine();
    EXPECT_TRUE(Scene::Roots().empty());
    EXPECT_EQ(seen, "wake enable disable destroy ");
    EXPECT_FALSE(object);
    EXPECT_EQ(*count, 7);
    new (&engine) Engine;
}

TEST_F(ObjectLife, EndOfALongSpanAlsoEndsShorterSpans) {
    PerSpan<int, 0> run{1};
    PerSpan<int, 1> account = 1;
    PerSpan<int, 2> hero = 1;
    const auto values = [&] { return std::vector<int>{run, account, hero}; };
    run = 5, account = 5, hero = 5;
    PerSpanBase::End(2);
    EXPECT_EQ(values(), (std::vector{5, 5, 1}));
    hero = 6;
    PerSpanBase::End(1);
    EXPECT_EQ(values(), (std::vector{5, 1, 1}));
}

TEST_F(ObjectLife, SceneChangeKeepsMarkedObjects) {
    auto kept = SceneObject::Create("kept"), gone = SceneObject::Create("gone");
    kept->KeepAcrossScenes();
    Scene::Clear();
    EXPECT_TRUE(kept);
    EXPECT_FALSE(gone);
}

// Events.

struct Listener : Component {
    Signal<int>* signal = nullptr;
    int sum = 0;
    void Add(int n) { sum += n; }
    void Once(int n) {
        sum += n;
        signal->Remove(this, &Listener::Once);
    }
    void Leave(int) { DestroyNow(&Object()); }
};

TEST_F(ObjectLife, HandlersRunInOrderAndEndWithTheirOwner) {
    const size_t others = HandlerCount();
    Signal<int> signal;
    auto a = SceneObject::Create("a")->Add<Listener>(), b = SceneObject::Create("b")->Add<Listener>();
    a->signal = b->signal = &signal;
    signal.Add(a.Get(), &Listener::Add);
    signal.Add(a.Get(), &Listener::Add); // added twice, removed once below
    signal.Add(a.Get(), &Listener::Once);
    signal.Add(b.Get(), &Listener::Leave);
    signal.Add(b.Get(), &Listener::Add); // the listener's owner will already be gone
    EXPECT_EQ(HandlerCount(), others + 5);
    signal(1);
    EXPECT_EQ(HandlerCount(), others + 2);
    EXPECT_EQ(a->sum, 3);
    signal.Remove(a.Get(), &Listener::Add);
    signal(1);
    EXPECT_EQ(a->sum, 4);
    DestroyNow(&a->Object());
    signal(1);
    EXPECT_EQ(HandlerCount(), others);
}

TEST_F(ObjectLife, HandlerCanDestroyTheEvent) {
    auto signal = std::make_unique<Signal<>>();
    int calls = 0;
    signal->Add(nullptr, [&] { signal.reset(); });
    signal->Add(nullptr, [&] { calls++; });
    (*signal)();
    EXPECT_EQ(calls, 1);
}

// Routines.

struct Worker : Component {
    int steps = 0;
    Routine Count(int to) {
        while (steps < to) {
            steps++;
            co_yield nullptr;
        }
    }
    Routine Nested() {
        co_yield StartRoutine(Count(3));
        steps = 100;
    }
    Routine Late() {
        co_yield RoutineWait{RoutineWait::Until::Seconds, 1};
        steps = 100;
    }
};

TEST_F(ObjectLife, RoutinesStepOncePerFrameAndEndWithTheirOwner) {
    auto worker = SceneObject::Create("w")->Add<Worker>();
    worker->StartRoutine(worker->Count(10));
    EXPECT_EQ(worker->steps, 1);
    Frame();
    EXPECT_EQ(worker->steps, 2);
    worker->Object().SetActive(false); // ends the worker's routines
    worker->Object().SetActive(true);
    Frame();
    EXPECT_EQ(worker->steps, 2);
    worker->StartRoutine(worker->Count(10));
    DestroyNow(&worker->Object());
    Frame();
}

TEST_F(ObjectLife, RoutineCanWaitForAnotherRoutineOrGameTime) {
    auto worker = SceneObject::Create("w")->Add<Worker>();
    worker->StartRoutine(worker->Nested());
    for (int i = 0; i < 6; i++) Frame();
    EXPECT_EQ(worker->steps, 100);
    worker->steps = 0;
    worker->StartRoutine(worker->Late());
    Frame(0.9);
    EXPECT_EQ(worker->steps, 0);
    Frame(0.2);
    EXPECT_EQ(worker->steps, 100);
}

// Placement.

void ExpectNear(Vector3 a, Vector3 b) { EXPECT_LT((a - b).Length(), 1e-4f) << a.x << " " << a.y << " " << a.z; }

TEST_F(ObjectLife, SetParentKeepsTheWorldOrLocalPosition) {
    auto parent = SceneObject::Create("p");
    parent->SetLocalPosition({10, 0, 0});
    parent->SetLocalScale({-2, 2, 1}); // mirrored
    parent->SetLocalRotation(Quaternion::Euler(0, 0, 90));
    auto child = SceneObject::Create("c"), grandchild = SceneObject::Create("g", child);
    child->SetLocalPosition({1, 2, 3});
    child->SetLocalRotation(Quaternion::Euler(0, 0, 30));
    grandchild->SetLocalPosition({1, 0, 0});
    const Vector3 before = grandchild->Position();
    child->SetParent(parent);
    ExpectNear(child->Position(), {1, 2, 3});
    ExpectNear(grandchild->Position(), before);
    child->SetParent(nullptr);
    ExpectNear(grandchild->Position(), before);
    child->SetParent(parent, false);
    ExpectNear(child->LocalPosition(), {1, 2, 3});
    ExpectNear(child->Position(), {6, -2, 3}); // (1,2) mirrored and doubled is (-2,4), and turned by 90 degrees (-4,-2)
}

} // namespace
