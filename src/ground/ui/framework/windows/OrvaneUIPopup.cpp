#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/layout/Attachments.h"

COMPONENT(OrvaneUIPopup);

void OrvaneUIPopup::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f.Optional("Panel", m_trPanel);
    f.Optional("Frame", m_spriteBackground);
    f.Optional("Blind", m_Blind);
    f.Action("ClosePanel", &OrvaneUIPopup::ClosePanel);
}

void OrvaneUIPopup::ShowUI() {
    DeactivateIntentionally = false;
    SetVisible(true);
}

void OrvaneUIPopup::HideUI() {
    DeactivateIntentionally = true;
    SetVisible(false);
}

void OrvaneUIPopup::ShowBlind() {
    if (m_Blind) m_Blind->SetActive(true);
}

void OrvaneUIPopup::HideBlind() {
    if (m_Blind) m_Blind->SetActive(false);
}

/// A frame is as large as what it holds, which may be new.
static void FitFrame(const OrvaneUIPopup& popup) {
    if (const auto backing = popup.m_spriteBackground->Object().Get<Backing>()) backing->OnLateFrame();
}

void OrvaneUIPopup::AddChildPanel_Right(Ref<OrvaneUIPopup> TargetPopup) {
    AddChildPanel(TargetPopup);
    FitFrame(*this);
    FitFrame(*TargetPopup);
    OrvaneUIControl::MixPanel(*m_trPanel, *m_spriteBackground, *TargetPopup->m_trPanel,
                              *TargetPopup->m_spriteBackground, D_PANEL_SPACE);
    TargetPopup->HideBlind();
    TargetPopup->m_eAnchor = E_POPUP_ANCHOR::RIGHT;
    m_eAnchor = E_POPUP_ANCHOR::LEFT;
}

void OrvaneUIPopup::AddChildPanel(Ref<OrvaneUIPopup> TargetPopup) {
    m_ChildPanelList.push_back(TargetPopup);
    TargetPopup->m_ParentPanel = this;
    TargetPopup->m_eAnchor = E_POPUP_ANCHOR::NONE;
}

void OrvaneUIPopup::RemoveChildPanel(Ref<OrvaneUIPopup> TargetPopup) { std::erase(m_ChildPanelList, TargetPopup); }

void OrvaneUIPopup::MixPanel(Ref<OrvaneUIPopup> BasePopup, Ref<OrvaneUIPopup> TargetPopup, float fSpace) {
    const Vector3 middle{0, 0, BasePopup->m_trPanel->LocalPosition().z};
    BasePopup->m_trPanel->SetLocalPosition(middle);
    TargetPopup->m_trPanel->SetLocalPosition(middle);
    OrvaneUIControl::MixPanel(*BasePopup->m_trPanel, *BasePopup->m_spriteBackground, *TargetPopup->m_trPanel,
                              *TargetPopup->m_spriteBackground, fSpace);
    TargetPopup->HideBlind();
}

void OrvaneUIPopup::ClosePanel() {
    CloseAllChildPanel();
    if (const auto parent = std::exchange(m_ParentPanel, nullptr)) {
        if (m_eAnchor == E_POPUP_ANCHOR::RIGHT)
            MoveByPixels(*parent->m_trPanel, (m_spriteBackground->Dimensions().x + D_PANEL_SPACE) / 2, 0);
        if (!parent->isDestroyed()) parent->ShowUI();
        parent->RemoveChildPanel(this);
    }
    Close();
}

void OrvaneUIPopup::CloseAllChildPanel() {
    for (const auto& each : std::vector(m_ChildPanelList))
        if (each) each->ClosePanel();
}

void OrvaneUIPopup::HideAllChildPanel() {
    for (const auto& each : std::vector(m_ChildPanelList))
        if (each) each->HideUI();
}
