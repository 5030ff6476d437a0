#include "ground/core/time/CoroutineManager.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/time/YieldInstructionCache.h"
#include "tests/support/ground/LoggedErrors.h"

#include <gtest/gtest.h>

namespace {

using Manager = CoroutineManager;

struct Owner : Component {
    std::string seen; // a letter for each step

    Routine Passes(char letter, int steps = 1000) {
        for (int i = 0; i < steps; i++) {
            seen += letter;
            co_yield Manager::Pass();
        }
    }
    template <class Yielded>
    Routine Once(char letter, Yielded (*yielded)()) {
        seen += letter;
        co_yield yielded();
        seen += '!';
    }
    Routine Waits(float seconds) {
        seen += '(';
        co_yield Manager::Wait(seconds);
        seen += ')';
    }
    Routine After(Yield wait) {
        co_yield wait;
        seen += '!';
    }
    Routine Around(Routine inner) {
        seen += '<';
        co_yield inner;
        seen += '>';
    }
    Routine Throws() {
        seen += 't';
        co_yield nullptr;
        throw KeyError("no such key");
    }
    Routine Runs(std::function<void()> function) {
        function();
        co_yield nullptr;
        seen += '.';
    }
};

class CoroutineManagerTest : public testing::Test {
protected:
    CoroutineManagerTest() { Clock::Hold(); }
    ~CoroutineManagerTest() override { PlatformLog::SetReceiver(nullptr); }
    void Frame(double seconds = 0.1) {
        Clock::Advance(seconds);
        engine.Frame();
    }
    std::string Frames(int count) {
        owner->seen.clear();
        for (int i = 0; i < count; i++) {
            Frame();
            owner->seen += ' ';
        }
        return owner->seen;
    }
    Engine engine;
    Ref<Owner> owner = SceneObject::Create("owner")->Add<Owner>();
    Ref<Manager> manager = Manager::Instance();
};

TEST_F(CoroutineManagerTest, FirstStepRunsImmediatelyAndTheThirdOneFrameLate) {
    manager->AddCoroutine(owner, owner->Passes('a'));
    EXPECT_EQ(owner->seen, "a");
    EXPECT_EQ(Frames(4), "a  a a ");
    manager->AddCoroutine(owner, owner->Passes('b'), 0, false);
    EXPECT_EQ(Frames(2), "ab ab ");
}

TEST_F(CoroutineManagerTest, WaitsUseRealTime) {
    Clock::SetScale(0);
    manager->AddCoroutine(owner, owner->Waits(0.3f));
    manager->AddCoroutine(owner, owner->Passes('d', 1), 0.2f);
    EXPECT_EQ(owner->seen, "(");
    EXPECT_EQ(Frames(4), " d )  ");
}

TEST_F(CoroutineManagerTest, WaitsStayExactAfterALongRun) {
    Clock::SetScale(0);
    Clock::Advance(3'000'000); // a float would be accurate only to a quarter of a second here
    manager->AddCoroutine(owner, owner->Waits(0.3f));
    EXPECT_EQ(Frames(4), "  )  ");
}

TEST_F(CoroutineManagerTest, WaitCanBeRestartedAndPaused) {
    const Routine routine = manager->AddCoroutine(owner, owner->Waits(0.3f));
    Frame();
    manager->GetCoroutine(owner, routine)->StartWait(0.3f);
    EXPECT_EQ(Frames(2), "  ");
    manager->PauseCoroutine(owner, routine);
    EXPECT_EQ(Frames(3), "   ");
    manager->ResumeCoroutine(owner, routine);
    EXPECT_EQ(Frames(1), ") ");
    EXPECT_FALSE(manager->GetCoroutine(owner, routine));
}

TEST_F(CoroutineManagerTest, YieldedValueDecidesTheNextStep) {
    bool done = false;
    static std::function<bool()> isDone;
    isDone = [&] { return done; };
    const Routine ends = manager->AddCoroutine(owner, owner->Once('e', &Manager::End), 0, false);
    const Routine pauses = manager->AddCoroutine(owner, owner->Once('p', &Manager::Pause), 0, false);
    manager->AddCoroutine(owner,
                          owner->Once(
                              'w', +[] { return Manager::WWW(isDone); }),
                          0, false);
    manager->AddCoroutine(owner, owner->Once('x', &Manager::Pass), 0, false);
    EXPECT_EQ(Frames(1), "ewx "); // 'p' moved into the place of the ended 'e', so it runs a frame later
    EXPECT_EQ(Frames(2), "p!  ");
    EXPECT_FALSE(manager->GetCoroutine(owner, ends));
    manager->ResumeCoroutine(owner, pauses);
    done = true;
    EXPECT_EQ(Frames(2), "!  ");
    EXPECT_TRUE(manager->GetCoroutine(owner, pauses)); // a routine exists until it is removed
    isDone = nullptr;
}

TEST_F(CoroutineManagerTest, RequestThatThrowsCountsAsDoneAndDoesntBlockOthers) {
    ExpectError("the request is absent");
    const auto broken = +[] { return Manager::WWW([]() -> bool { throw AbsentError("the request is absent"); }); };
    manager->AddCoroutine(owner, owner->Passes('a'), 0, false);
    manager->AddCoroutine(owner, owner->Once('w', broken), 0, false);
    manager->AddCoroutine(owner, owner->Passes('b'), 0, false);
    EXPECT_EQ(Frames(3), "awb a! ab ");
}

TEST_F(CoroutineManagerTest, StepThatAddsARoutineKeepsItsOwnRequest) {
    manager->AddCoroutine(owner, owner->Runs([this] { manager->AddCoroutine(owner, owner->Waits(100)); }));
    EXPECT_EQ(Frames(1), ". ");
}

TEST_F(CoroutineManagerTest, RoutineEndingInItsFirstStepIsRemovedOnTheNextUpdate) {
    PlatformLog::SetReceiver([](LogKind, std::string_view) {});
    const Routine finishes = manager->AddCoroutine(owner, owner->Passes('f', 0));
    const Routine ends = manager->AddCoroutine(owner, owner->Once('e', &Manager::End));
    const Routine fails = manager->AddCoroutine(owner, owner->Runs([] { throw KeyError(""); }));
    for (const Routine& each : {finishes, ends, fails}) {
        EXPECT_TRUE(manager->GetCoroutine(owner, each));
        manager->AddNextCoroutine(owner, each, owner->Passes('n', 1));
    }
    const std::string seen = Frames(1) + Frames(1) + Frames(1);
    EXPECT_EQ(std::count(seen.begin(), seen.end(), 'n'), 3);
    EXPECT_EQ(seen.find_first_not_of("n "), seen.npos);
    for (const Routine& each : {finishes, ends, fails}) EXPECT_FALSE(manager->GetCoroutine(owner, each));
}

TEST_F(CoroutineManagerTest, ExceptionEndsOnlyItsRoutine) {
    std::vector<std::string> errors;
    PlatformLog::SetReceiver([&](LogKind, std::string_view text) { errors.emplace_back(text); });
    int hooked = 0;
    *Manager::OnErrorEvent = [&](std::exception_ptr) { hooked++; };
    const Routine bad = manager->AddCoroutine(owner, owner->Throws());
    manager->AddNextCoroutine(owner, bad, owner->Passes('n'));
    auto other = SceneObject::Create("other")->Add<Owner>();
    manager->AddCoroutine(other, other->Passes('o'), 0, false);
    Frame();
    EXPECT_EQ(Frames(1), "n ");
    EXPECT_EQ(other->seen, "oo");
    ASSERT_EQ(errors.size(), 3u);
    EXPECT_TRUE(errors[1].starts_with("[코루틴매니저-FatalError] 잘못된 코루틴 사용이 있어 이 코루틴(")) << errors[1];
    EXPECT_TRUE(errors[1].find("Owner::Throws()") != std::string::npos) << errors[1];
    EXPECT_TRUE(errors[1].ends_with("\nKeyError: no such key")) << errors[1];
    EXPECT_TRUE(errors[2].starts_with("ERROR : CoroutineManager : ")) << errors[2];
    EXPECT_EQ(hooked, 1);
}

TEST_F(CoroutineManagerTest, ChainedRoutinesStartTogetherAfterThePreviousOne) {
    const Routine first = manager->AddCoroutine(owner, owner->Passes('a'), 0, false);
    EXPECT_EQ(manager->AddNextCoroutine(owner, first, {owner->Passes('b'), owner->Passes('c', 2)}), first);
    manager->AddNextCoroutine(owner, owner->Passes('d')); // chained to the last routine that was added, 'c'
    EXPECT_EQ(Frames(2), "a a ");
    EXPECT_TRUE(manager->RemoveCoroutine(owner, first));
    EXPECT_EQ(Frames(5), "bc bc b bd bd ");
    EXPECT_FALSE(manager->AddNextCoroutine(owner, first, owner->Passes('x')));
    manager->RemoveAllCoroutines(owner);
    EXPECT_EQ(Frames(1), " ");
}

TEST_F(CoroutineManagerTest, RoutinesBehindAnEndedOneMoveUp) {
    manager->AddCoroutine(owner, owner->Passes('a', 1), 0, false);
    manager->AddCoroutine(owner, owner->Passes('b'), 0, false);
    manager->AddCoroutine(owner, owner->Passes('c'), 0, false);
    EXPECT_EQ(Frames(3), "abc c bc ");

    const auto next = SceneObject::Create("next")->Add<Owner>();
    manager->AddCoroutine(next, next->Runs([&] { manager->RemoveAllCoroutines(owner); }), 0, false);
    manager->AddCoroutine(next, next->Passes('n'), 0, false);
    Frame();
    EXPECT_EQ(next->seen, "n") << "removing another owner's routines must not cut this owner's turn short";
}

Routine Counts(char letter, std::string* seen, std::shared_ptr<int>) {
    for (;; co_yield Manager::Pass()) *seen += letter;
}

TEST_F(CoroutineManagerTest, RoutinesEndWithTheirOwner) {
    auto first = SceneObject::Create("first")->Add<Owner>();
    auto last = SceneObject::Create("last")->Add<Owner>();
    std::string& seen = owner->seen;
    const auto held = std::make_shared<int>(1); // each routine holds a reference
    manager->AddCoroutine(first, Counts('1', &seen, held), 0, false);
    manager->AddCoroutine(owner, owner->Runs([&] {
        DestroyNow(&first->Object());
        DestroyNow(&last->Object());
    }),
                          0, false);
    manager->AddCoroutine(last, Counts('3', &seen, held), 0, false);
    manager->AddCoroutine(owner, owner->Passes('o'), 0, false);
    EXPECT_EQ(Frames(1), "1o ");
    EXPECT_EQ(Frames(1), ". ");
    EXPECT_EQ(held.use_count(), 1);
}

TEST_F(CoroutineManagerTest, RoutineCanRemoveItselfAndDestroyItsOwner) {
    Routine self;
    self = owner->Runs([&] {
        EXPECT_TRUE(manager->RemoveCoroutine(owner, self));
        self = nullptr;
    });
    manager->AddCoroutine(owner, self, 0, false);
    manager->AddCoroutine(owner, owner->Passes('a'), 0, false);
    EXPECT_EQ(Frames(3), " a a ");
    manager->AddCoroutine(owner, owner->Runs([&] { DestroyNow(&owner->Object()); }), 0, false);
    Frame();
    Frame();
    EXPECT_FALSE(owner);
}

TEST_F(CoroutineManagerTest, FadeRunsCompletelyInGameTime) {
    auto sprite = SceneObject::Create("sprite")->Add<Kit2dSprite>();
    sprite->SetColor({0.2f, 0.3f, 0.4f, 0.5f});
    manager->AddFadeCoroutine(owner, sprite, 1, 1, false);
    manager->AddFadeCoroutine(owner, sprite, 0.4f, 0.4f, false); // replaces the first fade
    Frame();
    EXPECT_NEAR(sprite->Color().a, 0.25f, 0.01);
    for (int i = 0; i < 3; i++) Frame();
    EXPECT_EQ(sprite->Color(), (Color{0.2f, 0.3f, 0.4f, 0.0001f}));
    const Routine fade = manager->AddFadeCoroutine(owner, sprite, 1, 5, false);
    DestroyNow(&sprite->Object());
    Frame();
    EXPECT_FALSE(manager->GetCoroutine(owner, fade));
}

TEST_F(CoroutineManagerTest, BothSchedulersSupportEachOthersWaits) {
    const std::function<void(Routine)> runners[] = {[&](Routine each) { owner->StartRoutine(each); },
                                                    [&](Routine each) { manager->AddCoroutine(owner, each); }};
    for (const auto& run : runners) {
        Clock::SetScale(0.5f);
        run(owner->After(Manager::Wait(0.35f)));
        EXPECT_EQ(Frames(5), "   !  ");
        run(owner->After(YieldInstructionCache::WaitForSeconds(0.17f)));
        EXPECT_EQ(Frames(5), "   !  ");
        run(owner->After(Manager::End()));
        run(owner->After(Manager::Pause()));
        EXPECT_EQ(Frames(3), "   ");
    }
    owner->StartRoutine(owner->After(YieldInstructionCache::WaitForEndOfFrame()));
    EXPECT_EQ(Frames(1), "! ");
    ExpectError("only StartRoutine knows");
    manager->AddCoroutine(owner, owner->After(YieldInstructionCache::WaitForEndOfFrame()));
}

TEST_F(CoroutineManagerTest, YieldedRoutineRunsToItsEndAndItsExceptionEndsBoth) {
    owner->StartRoutine(owner->Around(owner->Around(owner->Waits(0.15f))));
    EXPECT_EQ(std::exchange(owner->seen, ""), "<<(");
    EXPECT_EQ(Frames(3), " )>>  ");

    ExpectError("no such key");
    const Routine outer = owner->Around(owner->Throws());
    owner->StartRoutine(outer);
    owner->seen.clear();
    EXPECT_EQ(Frames(2), "  ");
    EXPECT_TRUE(outer.Finished());
}

TEST_F(CoroutineManagerTest, MemberRoutineEndsWithItsObjectInAnyScheduler) {
    const auto other = SceneObject::Create("other")->Add<Owner>();
    const Routine global = manager->AddGlobalCoroutine(other->Passes('a'));
    owner->StartRoutine(other->After(Manager::WWW([raw = other.Get()] { return raw->seen.empty(); })));
    DestroyNow(&other->Object());
    Frames(4);
    EXPECT_FALSE(manager->GetCoroutine(manager, global));
}

} // namespace
