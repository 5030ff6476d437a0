#pragma once
#include "ground/ui/framework/steps/Process.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

class Kit2dSprite;

/// Steps of the shows of draws. Their functions may be left out.
namespace ShowSteps {

/// Does one thing at once.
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

/// How strongly a prompt shows: once a second from clear to full and back.
inline float Pulse(float time) { return 0.5f + 0.5f * std::sin(2 * std::numbers::pi_v<float> * time); }

/// Lasts until it ends itself; `end` also runs when it is cut short. Times are the seconds since it began.
class Lasting : public Process, public Mortal {
public:
    std::function<void()> begin, end;
    std::function<void(float time)> update;
    std::vector<Ref<Kit2dSprite>> prompts; // they show until it ends, as strongly as `pulse` says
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

/// Lasts until that holds. It is asked once a frame.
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

/// Lasts until a tap.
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

/// Lasts until the player drags a lever to the right.
class Pull : public Lasting {
public:
    explicit Pull(Ref<Kit2dUIItem> lever) : lever(lever) {}
    void StartTask() override;
    void Update(float dt) override;
    void End() override;

private:
    Ref<Kit2dUIItem> lever;
    float from = std::numeric_limits<float>::infinity(); // where the finger came down
};

/// Turns a lever clockwise, by so many degrees at each time, and then puts it back.
std::shared_ptr<Process> TurnLever(Ref<SceneObject> lever, float seconds, std::function<float(float time)> angle);

} // namespace ShowSteps
