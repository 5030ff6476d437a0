#include "ground/ui/framework/windows/OrvaneUIBase.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/windows/OrvaneUIBaseView.h"
#include "ground/ui/framework/windows/OrvaneUIBoundary.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/widgets/effects/UIAnimationController.h"

void OrvaneUIBase::NameFields(Fields& f) {
    f.Optional("viewTemplate", viewTemplate);
    f.Optional("UIAnim", UIAnim);
}

void OrvaneUIBase::Init(const OpenRequest& createData, bool bInitLocalPos) {
    coroutineManager = CoroutineManager::Instance();
    if (UIAnim) UIAnim->ShowUIAnim(priorType, {});
    LoadViewTemplate(bInitLocalPos);
    SetScreen(createData);
    AddEvents();
    dis.Dispose();
    InitObservable();
}

/// Tells the window's boundary about this part, which was created later.
static void SpareFromBoundary(const SceneObject& part) {
    const auto window = part.GetInParents<OrvaneUIControl>();
    if (window && window->boundary) window->boundary->Get<OrvaneUIBoundary>()->Spare(part);
}

void OrvaneUIBase::LoadViewTemplate(bool bInitLocalPos) {
    if (!viewTemplate || viewObject) return;
    viewObject = Instantiate(viewTemplate, &Object());
    SpareFromBoundary(*viewObject);
    if (bInitLocalPos) viewObject->SetLocalPosition({});
    GetView();
}

void OrvaneUIBase::OnDestroy() {
    if (coroutineManager) coroutineManager->RemoveAllCoroutines(this);
    dis.Dispose();
    ClearEvents();
}

Ref<OrvaneUIBaseView> OrvaneUIBase::BaseView() const { return viewObject->Get<OrvaneUIBaseView>(); }

void OrvaneUIBase::SetActiveBoundary(bool value) {
    if (boundary) boundary->SetActive(value);
}

void OrvaneUIBase::ShowUI() {
    if (!viewObject) return;
    viewObject->SetActive(true);
    SetActiveBoundary(true);
    if (UIAnim) UIAnim->ShowUIAnim(priorType, {});
}

void OrvaneUIBase::HideUI() {
    if (!viewObject) return;
    const auto hide = Bound(this, [this] {
        viewObject->SetActive(false);
        SetActiveBoundary(false);
    });
    if (UIAnim) UIAnim->HideUIAnim(hide);
    else hide();
}

void OrvaneUIBase::ProcessWithLoadingUI(std::function<void()> process, std::function<void()> EndOfProcess) {
    if (!IsActive()) return EndOfProcess ? EndOfProcess() : void();
    loadingProcess = LoadBehindPopup(std::move(process), std::move(EndOfProcess));
    CoroutineManager::Instance()->AddCoroutine(this, loadingProcess);
}

Routine OrvaneUIBase::LoadBehindPopup(std::function<void()> process, std::function<void()> EndOfProcess) {
    OrvaneUIManager::Instance()->TurnOnGameLoadingUI(true);
    isLoadingUIOnGoing = true;
    co_yield nullptr;
    try {
        process();
    } catch (...) { // otherwise the loading popup would block the screen forever
        StopLoadingProcess();
        throw;
    }
    OrvaneUIManager::Instance()->TurnOnGameLoadingUI(false);
    isLoadingUIOnGoing = false;
    if (EndOfProcess) EndOfProcess();
}

void OrvaneUIBase::StopLoadingProcess() {
    if (!loadingProcess) return;
    CoroutineManager::Instance()->RemoveCoroutine(this, std::exchange(loadingProcess, {}));
    isLoadingUIOnGoing = false;
    OrvaneUIManager::Instance()->TurnOnGameLoadingUI(false);
}

Ref<SceneObject> OrvaneUIBase::CreateChildUI(Ref<SceneObject> childTemplate, Vector3 localPos) {
    if (!childTemplate) return Debugs::LogError(Object().name + ": no template for the child UI"), nullptr;
    if (!childUIHolder) childUIHolder = SceneObject::Create("ChildHolder", &Object());
    childUIHolder->layer = Object().layer;
    const auto child = Instantiate(childTemplate, childUIHolder);
    child->SetLocalPosition(localPos);
    SpareFromBoundary(*child);
    return child;
}

Ref<SceneObject> OrvaneUIBase::CreateChildUIObject(Ref<SceneObject> childTemplate, Vector3 localPos) {
    const auto child = CreateChildUI(childTemplate, localPos);
    if (child) child->Get<OrvaneUIBase>()->parentUI = this;
    return child;
}

Ref<SceneObject> OrvaneUIBase::CreateChildUIObject(Ref<SceneObject> childTemplate, bool bInitLocalPos) {
    const bool atOrigin = bInitLocalPos || !childTemplate;
    return CreateChildUIObject(childTemplate, atOrigin ? Vector3{} : childTemplate->LocalPosition());
}

void OrvaneUIBase::GotoState(const UIState* state, const OpenRequest& createData) {
    if (state) {
        if (uiState) uiState->exitAction();
        uiState = state;
        state->enterAction(createData);
    }
    OnAfterChangeState();
}
