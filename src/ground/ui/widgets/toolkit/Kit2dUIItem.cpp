#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

#include "engine/Fields.h"
#include "engine/draw/Camera.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUITweenItem.h"

COMPONENT(Kit2dUIItem);

void Kit2dUIItem::NameFields(Fields& f) {
    f("isChildOfAnotherUIItem", isChildOfAnotherUIItem);
    f("registerPressFromChildren", registerPressFromChildren);
    f.Event("OnDown", OnDown);
    f.Event("OnUp", OnUp);
    f.Event("OnClick", OnClick);
    f.Event("OnRelease", OnRelease);
}

void Kit2dUIItem::OnWake() {
    if (isChildOfAnotherUIItem) UpdateParent();
    // The owner wakes first and may already have set a sound.
    if (m_nSoundConditionDataId < 0) ChangeSound(E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL1);
}

void Kit2dUIItem::OnStart() {
    if (!Kit2dUIManager::Instance())
        PlatformLog::Error(
            "Unable to find Kit2dUIManager. Please create a Kit2dUIManager in the scene before proceeding.");
    OnClick.Add(this, &Kit2dUIItem::PlayClickSound);
}

bool Kit2dUIItem::IsLifted() const {
    const auto& touches = Input::Touches();
    const auto now = std::ranges::find(touches, touch.id, &::Touch::id);
    return now == touches.end() || now->phase >= ::Touch::Phase::Ended;
}

Vector3 Kit2dUIItem::TouchPos() const {
    const Vector3 point = Kit2dUIManager::GetUICameraForControl(Object())->ScreenToWorld(touch.position);
    return {point.x, point.y, Object().Position().z};
}

void Kit2dUIItem::ChangeSound(E_SOUND_PLAY_CONDITION condition) {
    m_nSoundConditionDataId = static_cast<int>(condition);
}

bool Kit2dUIItem::HasClickSound() const {
    const bool hasUITweenItem = static_cast<bool>(Object().Get<Kit2dUITweenItem>());
    return OnDown.Count() <= (hasUITweenItem ? 1u : 0u) && OnDownUIItem.Empty() &&
           m_nSoundConditionDataId > static_cast<int>(E_SOUND_PLAY_CONDITION::UI_SOUND_START_ID);
}

void Kit2dUIItem::PlayClickSound() {
    if (HasClickSound()) SoundManager::Instance()->PlayUISE(m_nSoundConditionDataId);
}

void Kit2dUIItem::UpdateParent() {
    const Ref<SceneObject> above = Object().Parent();
    parentUIItem = above ? above->GetInParents<Kit2dUIItem>() : nullptr;
}

// A handler may destroy the item. Its memory stays valid during the frame, but it raises no more events.
void Kit2dUIItem::Raise(const Signal<>& plain, const Signal<Ref<Kit2dUIItem>>& withItem) {
    const Ref<Kit2dUIItem> self = this;
    if (self) plain();
    if (self) withItem(self);
}

void Kit2dUIItem::SimulateClick() {
    DoubleTap::OnPressedByItself(*this);
    Raise(OnDown, OnDownUIItem);
    Raise(OnUp, OnUpUIItem);
    Raise(OnClick, OnClickUIItem);
    Raise(OnRelease, OnReleaseUIItem);
}

void Kit2dUIItem::Press(const ::Touch& by, bool fromChild) {
    if (isPressed) return;
    parentUIItem = nullptr;
    if (isChildOfAnotherUIItem) UpdateParent(); // pooled items move between lists
    touch = by;
    if ((!fromChild || registerPressFromChildren) && Enabled()) {
        isPressed = true;
        Raise(OnDown, OnDownUIItem);
    }
    if (parentUIItem) parentUIItem->Press(by, true);
}

void Kit2dUIItem::Follow(const ::Touch& by, const Ref<Kit2dUIItem>& over) {
    if (by.id != touch.id) return; // another finger is pressing the item
    touch = by;
    if (isPressed && !(over && over->Object().IsBelow(Object()))) Exit();
    if (parentUIItem) parentUIItem->Follow(by, over);
}

void Kit2dUIItem::Exit() {
    if (std::exchange(isPressed, false)) Raise(OnUp, OnUpUIItem);
}

void Kit2dUIItem::Release() {
    if (isPressed) {
        Exit();
        Raise(OnClick, OnClickUIItem);
    }
    Raise(OnRelease, OnReleaseUIItem);
    if (parentUIItem && parentUIItem->touch.id == touch.id) parentUIItem->Release();
}
