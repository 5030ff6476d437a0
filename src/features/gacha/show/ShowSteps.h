#pragma once
#include "ground/ui/framework/steps/Process.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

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

/// Lasts until it ends itself; `end` also runs when it is cut short.
class Lasting : public Process, public Mortal {
public:
    std::function<void()> begin, end;
    std::function<void(float time)> update; // with the seconds since it began

    void StartTask() override {
        if (begin) begin();
    }
    void Update(float dt) override {
        time += dt;
        if (update) update(time);
    }
    void StopTask() override { End(); }
    virtual void End() {
        if (IsFinished()) return;
        SetState(ProcessState::Finish);
        if (end) end();
    }

protected:
    float time = 0;
};

/// Lasts until that holds. It is asked once a frame, with the seconds since the step began.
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

/// How strongly a prompt shows: once a second from clear to full and back.
inline float Pulse(float time) { return 0.5f + 0.5f * std::sin(2 * std::numbers::pi_v<float> * time); }

} // namespace ShowSteps
