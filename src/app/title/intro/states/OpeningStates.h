#pragma once
#include "app/title/intro/states/IntroUIBaseState.h"

/// The first entry of the list, until the servers are known.
class NoneState : public IntroUIBaseState {
public:
    using IntroUIBaseState::IntroUIBaseState;
    void Show(Action onComplete) override {
        onComplete();
        IntroUIStateData::NextState();
    }
    void Hide(Action onComplete) override { onComplete(); }
};

// These states call `onComplete` only when they are done, so the title screen can't leave them earlier.

/// The developer's logo.
class TessaryLogoState : public IntroUIBaseState {
public:
    using IntroUIBaseState::IntroUIBaseState;
    void Show(Action onComplete) override;
    void Hide(Action onComplete) override;

private:
    Tween seq;
};

class SplashState : public IntroUIBaseState {
public:
    using IntroUIBaseState::IntroUIBaseState;
    void Show(Action onComplete) override;
    void Hide(Action onComplete) override;

private:
    Routine Play(Action showComplete);
};

/// Starts the edition's third-party SDK. If that fails, the app quits.
class SDKInitState : public IntroUIBaseState {
public:
    using IntroUIBaseState::IntroUIBaseState;
    static std::shared_ptr<SDKInitState> Create(Ref<IntroUI> introUI);
    void Show(Action onComplete) override;
    void Hide(Action onComplete) override;

protected:
    virtual void AddEvent() {}
    virtual void RemoveEvent() {}
    virtual void SDKInit() { OnInitSuccess(); }
    void OnInitSuccess() { IntroUIStateData::NextState(); }
    void OnInitFail();
};

class PWSDKInitState : public SDKInitState {
public:
    using SDKInitState::SDKInitState;

private:
    void AddEvent() override;
    void RemoveEvent() override;
    void SDKInit() override;
};
