#pragma once
#include "app/title/intro/states/IntroUIBaseState.h"

/// The main screen: it starts the game, shows the selected server, and has buttons for another account, another server
/// and app updates. The publisher's editions have only one way to sign in, so they have no button for another account.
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
