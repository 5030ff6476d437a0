#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/draw/ClipRect.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(Kit2dUIToggleButton);
COMPONENT(Kit2dUIToggleControl);
COMPONENT(CommonToggleButton);

void Kit2dUIToggleButton::NameFields(Fields& f) {
    f.Optional("uiItem", uiItem);
    f.Optional("offStateGO", offStateGO);
    f.Optional("onStateGO", onStateGO);
    f.Optional("m_textOn", m_textOn);
    f.Optional("m_textOff", m_textOff);
    f.Optional("m_spriteOn", m_spriteOn);
    f.Optional("m_spriteOff", m_spriteOff);
    f("activateOnPress", activateOnPress);
    f("isOn", isOn);
    f.Event("OnToggle", OnToggle);
}

void Kit2dUIToggleControl::NameFields(Fields& f) {
    Kit2dUIToggleButton::NameFields(f);
    f.Optional("descriptionTextMesh", descriptionTextMesh);
}

void Kit2dUIToggleButton::OnEnable() {
    if (!uiItem) uiItem = Object().Get<Kit2dUIItem>();
    if (!uiItem) return;
    const auto answer = [this](bool isPress) {
        if (activateOnPress == isPress && (IsInToggleGroup || !DoubleTap::IsSecondHalf())) SimulateToggle();
    };
    uiItem->OnClick.Add(this, [=] { answer(false); });
    uiItem->OnDown.Add(this, [=] { answer(true); });
}

void Kit2dUIToggleButton::OnDisable() {
    if (!uiItem) return;
    uiItem->OnClick.RemoveOwner(this);
    uiItem->OnDown.RemoveOwner(this);
}

void Kit2dUIToggleButton::SetState() {
    if (offStateGO) offStateGO->SetActive(!isOn);
    if (onStateGO) onStateGO->SetActive(isOn);
}

void Kit2dUIToggleButton::SetToggleState(bool on) {
    if (std::exchange(isOn, on) != on) SetState();
}

void Kit2dUIToggleButton::SetIsOn(bool on) {
    if (isOn == on) return;
    SetToggleState(on);
    OnToggle(this);
}

void Kit2dUIToggleButton::SimulateToggle() {
    if (isOn && IsInToggleGroup) return;
    SetToggleState(!isOn);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL2);
    OnToggle(this);
}

void Kit2dUIToggleButton::SetText(const std::string& text) {
    for (const auto& each : {m_textOn, m_textOff})
        if (each) each->SetText(text, false);
}

void Kit2dUIToggleButton::SetText(int textId) {
    for (const auto& each : {m_textOn, m_textOff})
        if (each) each->SetText(textId, false);
}

void Kit2dUIToggleButton::SetBlock(bool block) {
    if (std::exchange(m_bBlock, block) == block) return;
    if (const auto box = Object().Get<BoxCollider>()) box->SetEnabled(!block);
    constexpr float faint = 0.4f;
    for (const auto& each : {m_spriteOn, m_spriteOff})
        if (each) each->SetAlpha(block ? faint : 1);
}

void Kit2dUIToggleButton::SetDynamicSprite(Vector2 dimensions, Vector3 localPosition) {
    for (const auto& each : {m_spriteOn, m_spriteOff})
        if (each) each->SetDimensions({dimensions.x, each->Dimensions().y});
    const Vector3 at = Object().LocalPosition();
    Object().SetLocalPosition({localPosition.x, at.y, at.z});
    if (const auto box = Object().Get<BoxCollider>()) {
        box->size.x = dimensions.x / PixelsPerUnit;
        if (m_spriteOn) box->size.y = m_spriteOn->Dimensions().y / PixelsPerUnit;
    }
    if (const auto clip = Object().Get<ClipRect>()) clip->size.x = dimensions.x / PixelsPerUnit;
}
