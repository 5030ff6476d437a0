#pragma once
#include "app/title/intro/IntroUI.h"
#include "app/title/intro/IntroUIViews.h"

/// One screen of the title window. Show and Hide call `onComplete` when they have finished. The `onComplete` of Hide
/// may destroy this state.
class IntroUIBaseState : public Mortal {
public:
    using Action = std::function<void()>;

    explicit IntroUIBaseState(Ref<IntroUI> introUI) : introUI(introUI) {}
    virtual ~IntroUIBaseState() = default;

    virtual void Show(Action onComplete) = 0;
    virtual void Hide(Action onComplete) = 0;
    virtual bool GoBack() { return false; } // for the back key; true if it closed something inside this screen

protected:
    /// Calls `action` for each tap, until `dis` is disposed.
    void OnClick(const Ref<Kit2dUIItem>& button, Action action) {
        dis.Add(OnClickAsObservable(button).Subscribe(this, std::move(action)));
    }

    Subscriptions dis;
    Ref<IntroUI> introUI;
};
