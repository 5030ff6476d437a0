#pragma once
#include "ground/ui/framework/steps/Process.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

class Kit2dSprite;

/// Steps of the gacha animations. All callbacks are optional.
namespace ShowSteps {

/// Calls a function once.
class Call : public Process {
public:
    explicit Call(std::function<void()> work) : work(std::move(work)) {}
    void StartTask() override {
        SetState(ProcessState::Finish);
        work();
    }
    void StopTask() override {}

private:
    std::function<void()> work;
};

/// The opacity of a prompt: pulses once per second.
inline float Pulse(float time) { return 0.5f + 0.5f * std::sin(2 * std::numbers::pi_v<float> * time); }

/// Runs until End() is called. `end` is also called if the step is interrupted. `time` is in seconds since the step
/// began.
class Lasting : public Process, public Mortal {
public:
    std::function<void()> begin, end;
    std::function<void(float time)> update;
    std::vector<Ref<Kit2dSprite>> prompts; // visible during the step, with the opacity that `pulse` returns
    std::function<float(float time)> pulse = Pulse;

    void StartTask() override;
    void Update(float dt) override;
    void StopTask() override { End(); }
    virtual void End();

protected:
    float time = 0;

private:
    void ShowPrompts(bool on);
};

/// Runs until `isDone` returns true. Checked once per frame.
class Until : public Lasting {
public:
    explicit Until(std::function<bool(float time)> isDone) : isDone(std::move(isDone)) {}
    void Update(float dt) override {
        Lasting::Update(dt);
        if (!IsFinished() && isDone(time)) End();
    }

private:
    std::function<bool(float)> isDone;
};

/// Runs until the player taps.
class Touch : public Lasting {
public:
    explicit Touch(Ref<Kit2dUIItem> button) : button(button) {}
    void StartTask() override {
        button->OnClick.Add(this, &Touch::End);
        Lasting::StartTask();
    }
    void End() override {
        if (button) button->OnClick.Remove(this, &Touch::End);
        Lasting::End();
    }

private:
    Ref<Kit2dUIItem> button;
};

/// Runs until the player drags a lever to the right.
class Pull : public Lasting {
public:
    explicit Pull(Ref<Kit2dUIItem> lever) : lever(lever) {}
    void StartTask() override;
    void Update(float dt) override;
    void End() override;

private:
    Ref<Kit2dUIItem> lever;
    float from = std::numeric_limits<float>::infinity(); // where the drag started
};

/// Waits until the pictures on the screen are loaded, so that a tap doesn't open something that isn't visible yet.
std::shared_ptr<Process> PicturesLoaded();

/// Turns a lever clockwise by `angle(time)` degrees, and finally resets it.
std::shared_ptr<Process> TurnLever(Ref<SceneObject> lever, float seconds, std::function<float(float time)> angle);

} // namespace ShowSteps
