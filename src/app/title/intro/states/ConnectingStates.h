#pragma once
#include "app/title/intro/states/IntroUIBaseState.h"

/// Starts the sign-in, and blocks the title screen until the data check begins.
class WaitServerConnectState : public IntroUIBaseState {
public:
    using IntroUIBaseState::IntroUIBaseState;
    void Show(Action onComplete) override;
    void Hide(Action onComplete) override { onComplete(); }
};

/// Shows the progress of the data check.
class DownloadProgressState : public IntroUIBaseState {
public:
    using IntroUIBaseState::IntroUIBaseState;
    void Show(Action onComplete) override;
    void Hide(Action onComplete) override;
};
