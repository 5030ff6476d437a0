#pragma once
#include "engine/Observable.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIPriorType.h"

class OrvaneUIBaseView;
class UIAnimationController;

/// The base of every window, and of parts of a window that are initialised in the same way. Its parts are its own
/// fields, or are in a view that it creates from a second template.
class OrvaneUIBase : public Component {
public:
    Ref<SceneObject> viewTemplate; // these three are optional
    Ref<UIAnimationController> UIAnim;
    Ref<SceneObject> boundary;
    UIPriorType priorType = UIPriorType::normal;

    /// Called for each request to open the window. Creates the view the first time, then calls SetScreen, AddEvents and
    /// InitObservable.
    virtual void Init(const OpenRequest& createData, bool bInitLocalPos);
    virtual void GetView() {} // called once, when the view is created
    virtual void SetScreen(const OpenRequest&) {}
    virtual void AddEvents() {}
    virtual void ClearEvents() {} // reverses AddEvents, before the window is reused and when it is destroyed
    virtual void InitObservable() {}
    void ForcedClearEvents() { ClearEvents(); }

    /// Show or hide the view and the boundary.
    virtual void ShowUI();
    virtual void HideUI();
    bool IsActive() const { return Object().ActiveSelf(); }
    Ref<SceneObject> ViewObject() const { return viewObject; }
    Ref<OrvaneUIBaseView> BaseView() const;
    Ref<OrvaneUIBase> ParentUI() const { return parentUI; }
    void SetActiveBoundary(bool value);

    /// Shows the loading popup, and runs `process` behind it in the next step. If the window is inactive, only
    /// EndOfProcess is called.
    virtual void ProcessWithLoadingUI(std::function<void()> process, std::function<void()> EndOfProcess = {});
    void StopLoadingProcess();
    bool IsLoadingUIOnGoing() const { return isLoadingUIOnGoing; }

    /// Creates a copy of a template with an OrvaneUIBase below this window, without initialising it. The copy is placed
    /// at `localPos`, or, depending on `bInitLocalPos`, at the origin or at the template's position.
    Ref<SceneObject> CreateChildUIObject(Ref<SceneObject> childTemplate, Vector3 localPos);
    Ref<SceneObject> CreateChildUIObject(Ref<SceneObject> childTemplate, bool bInitLocalPos);
    Ref<SceneObject> CreateChildUI(Ref<SceneObject> childTemplate, Vector3 localPos); // for any template

    /// A state of the window. Windows have their states as members.
    struct UIState {
        int Key;
        std::string_view Value;
        Signal<const OpenRequest&> enterAction = {};
        Signal<> exitAction = {};
    };
    const UIState* uiState = nullptr;
    Signal<> OnAfterChangeState;
    /// Leaves the current state and enters this one, even if they are the same.
    void GotoState(const UIState* state, const OpenRequest& createData = nullptr);

    void NameFields(Fields& f) override;
    void OnDestroy() override;

protected:
    Subscriptions dis; // end with the next Init or with the window
    Ref<SceneObject> viewObject;

private:
    void LoadViewTemplate(bool bInitLocalPos);
    Routine LoadBehindPopup(std::function<void()> process, std::function<void()> EndOfProcess);

    Ref<class CoroutineManager> coroutineManager;
    Ref<SceneObject> childUIHolder;
    Ref<OrvaneUIBase> parentUI;
    Routine loadingProcess;
    bool isLoadingUIOnGoing = false;
};
