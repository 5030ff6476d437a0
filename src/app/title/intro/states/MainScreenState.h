#pragma once
#include "app/title/intro/states/IntroUIBaseState.h"

/// The prompt to start, the server in use, and the ways to another account, server or version. The publisher's editions
/// have their one way to sign in, and no change of account.
class MainScreenState : public IntroUIBaseState, public ILocalize {
public:
    explicit MainScreenState(Ref<IntroUI> introUI);
    void Show(Action onComplete) override;
    void Hide(Action onComplete) override;
    void OnLocalize() override;

private:
    void Blink();
    void Listen();
    void EnableButtons(bool on);
    void Start();
    void ChangeAccount();
    void EnterAccountKey();
    void OnBtnUpdateApp();
    void OnBtnClicked(IntroStateType nextState);

    Ref<MainTitle_View> uiView;
    Tween seq;
};
