#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/layout/Attachments.h"
#include "ground/ui/framework/layout/GrowsUpright.h"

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

/// Updates the frame's size, as its contents may have changed.
static void FitFrame(const OrvaneUIPopup& popup) {
    if (const auto backing = popup.m_spriteBackground->Object().Get<Backing>()) backing->OnLateFrame();
}

/// How far a popup must move from its own position to make room for the other one. In portrait, the screen is too
/// narrow for two popups next to each other, so the other one is placed below.
static Vector2 AsideFor(const OrvaneUIPopup& other, float space) {
    const Vector2 room = other.m_spriteBackground->Dimensions() + Vector2{space, space};
    return IsUpright() ? Vector2{0, room.y * other.m_trPanel->LocalScale().y / 2} : Vector2{room.x / -2, 0};
}

/// In portrait, limits the popup to this part of the screen's height.
static void GrowWithin(const OrvaneUIPopup& popup, float share) {
    const auto growth = popup.m_trPanel->Get<GrowsUpright>();
    if (!growth) return;
    growth->share = share;
    growth->Grow();
}

namespace {

/// Remembers, on a docked popup, how far the other one has moved for it. The sizes may change before the popups are
/// separated, so this can't be calculated again.
struct WayMade : Component {
    Vector2 pixels;
    static Vector2& For(OrvaneUIPopup& docked) {
        const auto known = docked.Object().Get<WayMade>();
        return known ? known->pixels : docked.Object().Add<WayMade>()->pixels;
    }
};

} // namespace

void OrvaneUIPopup::AddChildPanel_Right(Ref<OrvaneUIPopup> TargetPopup) {
    AddChildPanel(TargetPopup);
    FitFrame(*this);
    FitFrame(*TargetPopup);
    const float upper = m_spriteBackground->Dimensions().y, lower = TargetPopup->m_spriteBackground->Dimensions().y;
    const float both = upper + D_PANEL_SPACE + lower;
    GrowWithin(*this, upper / both);
    GrowWithin(*TargetPopup, lower / both);
    const Vector2 aside = AsideFor(*TargetPopup, D_PANEL_SPACE), other = AsideFor(*this, D_PANEL_SPACE) * -1;
    MoveByPixels(*m_trPanel, aside.x, aside.y);
    MoveByPixels(*TargetPopup->m_trPanel, other.x, other.y);
    WayMade::For(*TargetPopup) = aside;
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
        const Vector2 back = std::exchange(WayMade::For(*this), {}) * -1;
        MoveByPixels(*parent->m_trPanel, back.x, back.y);
        GrowWithin(*parent, 1);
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
