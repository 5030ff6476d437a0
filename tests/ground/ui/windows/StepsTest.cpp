/*
 * Checks in which frame an executer starts, stops and messages its steps, by comparing one log
 * string. NotingStep writes + at its start, ! when stopped and - when the executer stops, each
 * with its name, and Frames writes a bar before each frame. What follows a bar thus happened in
 * that frame, and what precedes the first bar happened without one. The clock is held, so time
 * moves only through Frames.
 */
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"

#include <gtest/gtest.h>

namespace {

struct Owner : Component {};

/// Logs its events, and finishes after `updates` updates.
struct NotingStep : Process {
    std::string& log;
    std::string name;
    int updates;
    std::function<void()> onStart;
    NotingStep(std::string& log, std::string name, int updates) : log(log), name(name), updates(updates) {}
    void StartTask() override {
        log += "+" + name;
        if (onStart) onStart();
        // With zero updates the step is finished before StartTask returns, so the next one may
        // start without a frame.
        if (updates == 0) SetState(ProcessState::Finish);
    }
    void Update(float) override {
        if (--updates == 0) SetState(ProcessState::Finish);
    }
    void OnMessageSent(const std::string& message, const std::any&) override { log += message + name; }
    void StopTask() override { log += "!" + name; }
    void OnExecutorStop() override { log += "-" + name; }
};

class StepsTest : public testing::Test {
protected:
    StepsTest() { Clock::Hold(); }
    std::shared_ptr<NotingStep> Step(std::string name, int updates) {
        return std::make_shared<NotingStep>(log, name, updates);
    }
    void Frames(int count, double seconds = 0.25) {
        while (count--) {
            log += "|";
            Clock::Advance(seconds);
            engine.Frame();
        }
    }
    Engine engine;
    std::string log;
    // Declared last, so it is built when the engine exists and destroyed before the log that its
    // steps refer to.
    ProcessExecuter executer{SceneObject::Create("owner")->Add<Owner>()};
};

TEST_F(StepsTest, WhenTheNextStepStarts) {
    const auto sequence = [&](SequenceProcess::Hint hint) {
        const auto made = std::make_shared<SequenceProcess>(Processes{Step("a", 0), Step("b", 0), Step("c", 0)});
        made->performanceHint = hint;
        return made;
    };
    // z marks when the steps before it are over. A plain sequence delays it to the second frame
    // even though a, b and c finish at once; ImmediateStart removes that delay. The parallel pair
    // lasts as long as its slower member, two frames.
    const std::tuple<Processes, int, std::string> cases[] = {
        {{Step("a", 0), Step("b", 0)}, ProcessExecuter::None, "+a+b+z|||"},
        {{Step("a", 1)}, ProcessExecuter::None, "+a|+z||"},
        {{Step("a", 1)}, ProcessExecuter::ImmediateStart, "+a+z|||"},
        {{std::make_shared<DelayProcess>(0, Step("a", 0))}, ProcessExecuter::None, "+a+z|||"},
        {{sequence(SequenceProcess::None)}, ProcessExecuter::None, "+a+b+c||+z|"},
        {{sequence(SequenceProcess::ImmediateStart)}, ProcessExecuter::None, "+a+b+c+z|||"},
        {{std::make_shared<ParallelProcess>(Processes{Step("a", 2), Step("b", 1)})}, 0, "+a+b||+z|"},
    };
    for (const auto& [steps, hint, expected] : cases) {
        executer.performanceHint = hint;
        executer.AddProcess(steps);
        executer.AddProcess(Step("z", 0));
        executer.StartProcess(true);
        Frames(3);
        EXPECT_EQ(std::exchange(log, ""), expected);
        EXPECT_FALSE(executer.IsRunning());
    }
}

TEST_F(StepsTest, DelayContinuesWhileTheGameIsPaused) {
    Clock::SetScale(0);
    executer.AddProcess(std::make_shared<DelayProcess>(0.5f, Step("a", 0)));
    // Started with false, the executer keeps running when its steps run out, so b starts by itself
    // in the next frame.
    executer.StartProcess(false);
    Frames(4);
    executer.AddProcess(Step("b", 0));
    Frames(1);
    EXPECT_EQ(log, "||||+a|+b");
}

TEST_F(StepsTest, MessagesAndTheStopReachTheRightSteps) {
    executer.AddProcess(std::make_shared<SequenceProcess>(Processes{Step("a", 0), Step("b", 9), Step("c", 9)}));
    executer.AddProcess(Step("d", 9));
    executer.StartProcess(true);
    // a has finished and hears nothing more. The message and StopTask reach just the running b,
    // while OnExecutorStop also reaches c and d, which never started.
    executer.SendMessageToProcess("?");
    executer.StopProcess();
    Frames(1);
    EXPECT_EQ(log, "+a+b?b!b-b-c-d|");
}

TEST_F(StepsTest, StepCanRestartItsExecuter) {
    const auto first = Step("a", 9);
    // a stops the executer from inside its own StartTask. The new steps must survive the return
    // from that call, and b must get one update per frame: c starts in the third.
    first->onStart = [&] {
        executer.StopProcess();
        executer.AddProcess({Step("b", 3), Step("c", 0)});
        executer.StartProcess(true);
    };
    executer.AddProcess(first);
    executer.StartProcess(true);
    Frames(3);
    EXPECT_EQ(log, "+a!a-a+b|||+c");
}

} // namespace
