#pragma once
#include "app/title/intro/states/IntroUIBaseState.h"

/// A button for each sign-in provider that the edition offers. Choosing one removes the device's saved account.
class SelectLoginTypeState : public IntroUIBaseState {
public:
    explicit SelectLoginTypeState(Ref<IntroUI> introUI);
    void Show(Action onComplete) override;
    void Hide(Action onComplete) override;

private:
    using Button = LoginType_View::LoginTypeBtn;
    void Ask(const Button& chosen);
    void OnClickUIItem(const Button& chosen);

    Ref<LoginType_View> uiView;
    Vector3 startPos;
};
