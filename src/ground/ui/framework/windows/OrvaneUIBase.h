#pragma once
#include "engine/Observable.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIPriorType.h"

class OrvaneUIBaseView;
class UIAnimationController;

/// The base of every window, and of a part of one that is initialised like it. Its parts are fields of its own, or
/// lie in a view that it makes of a second template.
class OrvaneUIBase : public Component {
public:
    Ref<SceneObject> viewTemplate; // these three may be absent
    Ref<UIAnimationController> UIAnim;
    Ref<SceneObject> boundary;
    UIPriorType priorType = UIPriorType::normal;

    /// With each open request: makes the view once, then calls SetScreen, AddEvents and InitObservable.
    virtual void Init(const OpenRequest& createData, bool bInitLocalPos);
    virtual void GetView() {} // once, when the view is made
    virtual void SetScreen(const OpenRequest&) {}
    virtual void AddEvents() {}
    virtual void ClearEvents() {} // undoes AddEvents, before the window is used again and at its end
    virtual void InitObservable() {}
    void ForcedClearEvents() { ClearEvents(); }

    /// The view, with the boundary.
    virtual void ShowUI();
    virtual void HideUI();
    bool IsActive() const { return Object().ActiveSelf(); }
    Ref<SceneObject> ViewObject() const { return viewObject; }
    Ref<OrvaneUIBaseView> BaseView() const;
    Ref<OrvaneUIBase> ParentUI() const { return parentUI; }
    void SetActiveBoundary(bool value);

    /// Runs `process` a step later, behind the loading popup. An inactive window only runs EndOfProcess.
    virtual void ProcessWithLoadingUI(std::function<void()> process, std::function<void()> EndOfProcess = {});
    void StopLoadingProcess();
    bool IsLoadingUIOnGoing() const { return isLoadingUIOnGoing; }

    /// A copy of a template below this window, not yet initialised: at a place, at the origin, or at its own place.
    Ref<SceneObject> CreateChildUIObject(Ref<SceneObject> childTemplate, Vector3 localPos);
    Ref<SceneObject> CreateChildUIObject(Ref<SceneObject> childTemplate, bool bInitLocalPos);
    Ref<SceneObject> CreateChildUI(Ref<SceneObject> childTemplate, Vector3 localPos); // it needn't be an OrvaneUIBase

    /// A window keeps its states as members.
    struct UIState {
        int Key;
        std::string_view Value;
        Signal<const OpenRequest&> enterAction = {};
        Signal<> exitAction = {};
    };
    const UIState* uiState = nullptr;
    Signal<> OnAfterChangeState;
    /// Leaves the current state and enters this one, even if it is the same.
    void GotoState(const UIState* state, const OpenRequest& createData = nullptr);

    void NameFields(Fields& f) override;
    void OnDestroy() override;

protected:
    Subscriptions dis; // end with the next Init, or with the window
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
