#include "ground/ui/framework/windows/OrvaneUIControl.h"

#include "engine/Fields.h"
#include "engine/Layers.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/widgets/effects/UIAnimationController.h"

COMPONENT(OrvaneUIControl);

namespace {

struct DestructionWatch : Component {
    Subject<> destroyed;
    void OnDestroy() override { destroyed.Next(); }
};

} // namespace

void OrvaneUIControl::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("m_fRecordY", m_fRecordY);
    f.Action("Close", &OrvaneUIControl::Close);
}

void OrvaneUIControl::Init(const OpenRequest& data, bool bInitLocalPos) {
    handedBack = false;
    uiManager = OrvaneUIManager::Instance();
    OrvaneUIBase::Init(data, bInitLocalPos);
    if (handedBack) return; // closed itself during Init
    Object().SetLayerOfTree(Layers::ByName("UI"));
    LeaveBackKeyStack();
    backKey = AndroidBackButtonManager::Instance();
    currentSeq = backKey->Add(UIType->Key, [self = Ref(this)] { return self->OnClickBackBtn(); }, &Object());
    uiManager->AddUIItem(this, priorType); // last, as objects that must stay in front of it move now
    OnAfterUISorted();
}

void OrvaneUIControl::LeaveBackKeyStack() {
    if (backKey) backKey->TryRemove(std::exchange(currentSeq, -1));
}

void OrvaneUIControl::Close() {
    if (UIAnim) UIAnim->HideUIAnim(Bound(this, [this] { destroyUIItem(); }));
    else destroyUIItem();
    if (IsLoadingUIOnGoing()) StopLoadingProcess();
    OnClose();
}

void OrvaneUIControl::CloseIfNotDestoried() {
    if (!handedBack) Close();
}

void OrvaneUIControl::destroyUIItem() {
    const auto manager = OrvaneUIManager::Instance();
    if (!manager) return;
    LeaveBackKeyStack(); // now, as it may be destroyed much later, and mustn't get the key again
    manager->DeleteUIItem(this);
    handedBack = true;
    manager->RequestDelayedClose(this);
}

bool OrvaneUIControl::OnClickBackBtn() {
    Close();
    return true;
}

void OrvaneUIControl::OnDestroy() {
    OrvaneUIBase::OnDestroy();
    UISettings.clear();
    LeaveBackKeyStack();
    if (uiManager && !handedBack) uiManager->Forget(*this);
}

void OrvaneUIControl::ConditionallyAddTo(Ref<SceneObject> target, std::function<bool()> closeCondition) {
    auto watch = target->Get<DestructionWatch>();
    if (!watch) watch = target->Add<DestructionWatch>();
    dis.Add(watch->destroyed.Subscribe(this, [this, closeCondition] {
        if (closeCondition()) Close();
    }));
}
