#include "features/social/motion/SocialMotionPanels.h"

#include "features/looks/FittingModel.h"
#include "features/social/motion/SocialMotionPopup.h"
#include "game/Window.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "game/character/motion/MotionCommands.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/character/motion/SocialMotionSlot.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/badges/InducingObject.h"

COMPONENT(SocialMotionPopup_List);
COMPONENT(SocialMotionPopup_Edit);
COMPONENT(SocialMotionPopup_Preview);

using enum E_SOCIALSLOT_STATE;

static constexpr int TextChooseSlot = 175002, TextChooseMotion = 175003;

static void Click() { SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CLICK_SOCIALMOTION_SLOT); }

// The list that two of the panels use.

void SocialMotionSlotList::NameFields(Fields& f) {
    f("m_ScrollArea", m_ScrollArea);
    f("m_SlotTemplate", m_SlotTemplate);
}

void SocialMotionSlotList::Show(OnClick click) {
    const SocialMotionDataManager& motions = *SocialMotionDataManager::Instance();
    std::vector<const SocialMotionData*> order;
    for (const SocialMotionData& each : motions.SocialMotionList()) order.push_back(&each);
    std::ranges::sort(order, {},
                      [](const SocialMotionData* each) { return std::pair(!each->m_bHasMotion(), each->id); });
    for (const auto& each : std::exchange(slots, {})) DestroyNow(Ref(&each->Object()));
    for (const SocialMotionData* each : order) {
        const auto slot = slots.emplace_back(Instantiate(m_SlotTemplate, m_ScrollArea->contentContainer));
        slot->Init(each, each->m_bHasMotion() ? OPEN : LOCK, E_SOCIALSLOT_TYPE::INVENTORY_SLOT, [=] {
            if (!slot->bHoldOn() && slot->m_eState == OPEN) click(*slot);
        });
        slot->CheckBaned();
    }
}

// Panels.

void SocialMotionPanel::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f.Action("HidePanel", &SocialMotionPanel::HidePanel);
}

void SocialMotionPanel::ShowUI() {
    DeactivateIntentionally = false;
    Object().SetActive(true);
}

void SocialMotionPanel::HideUI() {
    DeactivateIntentionally = true;
    Object().SetActive(false);
}

void SocialMotionPanel::HidePanel() {
    if (m_RootPopup) m_RootPopup->ShowUI();
}

void SocialMotionPopup_List::NameFields(Fields& f) {
    SocialMotionPanel::NameFields(f);
    m_InventorySlot.NameFields(f);
}

void SocialMotionPopup_List::SetScreen(const OpenRequest&) {
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::SOCIALMOTION);
    MotionCommands::WithOwnedMotions(
        Bound(this, [this] { m_InventorySlot.Show([this](SocialMotionSlot& slot) { OnClickSlot(slot); }); }));
}

void SocialMotionPopup_List::OnClickSlot(SocialMotionSlot& slot) {
    if (!m_RootPopup) return;
    slot.slotPage = -1;
    m_RootPopup->OnClickSlot(slot);
    m_RootPopup->ClosePanel();
    Click();
}

// Editor.

void SocialMotionPopup_Edit::NameFields(Fields& f) {
    SocialMotionPanel::NameFields(f);
    m_InventorySlot.NameFields(f);
    f("quickSlots", quickSlots);
    f("m_textEditHelp", m_textEditHelp);
}

void SocialMotionPopup_Edit::SetScreen(const OpenRequest&) {
    MotionCommands::WithOwnedMotions(Bound(this, [this] {
        MakeQuickSlots();
        m_InventorySlot.Show([this](SocialMotionSlot& slot) { OnClickInventorySlot(slot); });
        SetEditState(E_EDIT_STATE::READY);
    }));
}

void SocialMotionPopup_Edit::SetEditState(E_EDIT_STATE state) {
    m_eEditState = state;
    const bool isEditing = state == E_EDIT_STATE::EDITING;
    m_InventorySlot.m_ScrollArea->Object().SetActive(isEditing);
    m_textEditHelp->SetText(cText::GetText(isEditing ? TextChooseMotion : TextChooseSlot));
    if (!isEditing) SelectQuickSlot(nullptr);
}

void SocialMotionPopup_Edit::MakeQuickSlots() {
    for (const auto& each : std::exchange(m_QuickSlot, {})) DestroyNow(Ref(&each->Object()));
    for (int kind = 1; kind < static_cast<int>(E_SOCIAL_MOTION_KIND::MAX); kind++) {
        const auto slot = m_QuickSlot.emplace_back(Instantiate(m_InventorySlot.m_SlotTemplate, quickSlots));
        slot->m_eAcceptType = E_SOCIAL_MOTION_KIND{kind};
        const bool isOpen = SocialMotionManager::Instance()->GetOpenState(slot->m_eAcceptType);
        slot->Init(nullptr, isOpen ? EMPTY : LOCK, E_SOCIALSLOT_TYPE::EDIT_SLOT, [this, slot] {
            SetEditState(E_EDIT_STATE::EDITING);
            SelectQuickSlot(slot);
            Click();
        });
    }
}

void SocialMotionPopup_Edit::SelectQuickSlot(Ref<SocialMotionSlot> slot) {
    const auto mark = [](const Ref<SocialMotionSlot>& each, bool on) {
        if (!each) return;
        each->m_bSelected = on;
        each->SetState(each->m_eState);
    };
    mark(std::exchange(m_LastSelectedSlot, slot), false);
    mark(slot, true);
}

/// Puts the motion in the quick slot for its kind. Currently, no motion has a kind.
void SocialMotionPopup_Edit::OnClickInventorySlot(SocialMotionSlot& slot) {
    const auto place = std::ranges::find_if(m_QuickSlot, [&](const Ref<SocialMotionSlot>& each) {
        return each->m_eAcceptType == slot.m_Data->m_eSocialType() && each->m_eState != LOCK;
    });
    if (place != m_QuickSlot.end()) {
        (*place)->m_Data = slot.m_Data;
        (*place)->SetState(OPEN);
    }
    slot.m_bEquip = !slot.m_bEquip;
    slot.SetState(slot.m_eState);
    SetEditState(E_EDIT_STATE::READY);
    Click();
}

void SocialMotionPopup_Edit::HidePanel() {
    SetEditState(E_EDIT_STATE::READY);
    SocialMotionPanel::HidePanel();
    if (m_RootPopup) m_RootPopup->Repaint();
}

// Preview.

void SocialMotionPopup_Preview::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("figure", figure);
    f("m_spriteIcon_Duo", m_spriteIcon_Duo);
    f("m_spriteIcon_Loop", m_spriteIcon_Loop);
    f("m_textMotionName", m_textMotionName);
    f("m_textState", m_textState);
    f("m_textDesc", m_textDesc);
    f("m_textPlaceDetail", m_textPlaceDetail);
}

void SocialMotionPopup_Preview::SetScreen(const OpenRequest&) {
    figure->Show(OwnData(), 24);
    if (const auto& model = figure->Figure()) model->ShowWeapon(false);
    InitByData(nullptr);
}

void SocialMotionPopup_Preview::InitByData(const SocialMotionData* motion, const std::string& state) {
    constexpr float fade = 0.3f;
    if (const auto& model = figure->Figure()) model->PlaySocialAnimationCrossFade(motion, fade, true, true);
    m_textMotionName->SetText(motion ? motion->m_strSocialName() : "");
    m_textState->SetText(state);
    m_textDesc->SetText(motion ? motion->m_strDesc() : "");
    m_textPlaceDetail->SetText(motion ? motion->m_strPlace() : "");
    m_spriteIcon_Duo->SetActive(motion && motion->m_eInteractionType() == E_SOCIAL_MOTION_INTERACTION_TYPE::DUO);
    m_spriteIcon_Loop->SetActive(motion && motion->m_eLoopType() == E_SOCIAL_MOTION_LOOP_TYPE::LOOP);
}

void SocialMotionPopup_Preview::OnDestroy() {
    if (CoroutineManager::Instance() && figure && figure->Figure()) figure->Figure()->ClearSocialMotionEffect();
    OrvaneUIPopup::OnDestroy();
}
