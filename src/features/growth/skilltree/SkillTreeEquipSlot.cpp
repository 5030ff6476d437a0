/*
 * Draws skills as slots in a grid and as boxes with a name and a description. SkillTreeEquipSlot
 * keeps a shared node, subscribes to its changes and repaints itself; a tap is passed on to the
 * callback given to Init. SkillTreeEquipBox puts such a slot inside itself for the icon, but takes
 * the taps with its own button. Both accept a null node, which stands for an empty place.
 */
#include "features/growth/skilltree/SkillTreeEquipSlot.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/growth/skilltree/SkillTreeUIHelper.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/text/StyleView.h"

COMPONENT(SkillTreeEquipSlot);
COMPONENT(SkillTreeEquipBox);

void SkillTreeEquipSlot::NameFields(Fields& f) {
    f("D_SPACE", D_SPACE);
    f("m_textLevel", m_textLevel);
    f("m_spriteLock", m_spriteLock);
    f("m_spriteEquiped", m_spriteEquiped);
    f("m_spriteLevel", m_spriteLevel);
    f("m_spriteIcon", m_spriteIcon);
    f("m_spriteElemental", m_spriteElemental);
    f("m_spriteSelected", m_spriteSelected);
    f.Optional("m_spriteNewIcon", m_spriteNewIcon);
    f("m_btnMain", m_btnMain);
}

void SkillTreeEquipSlot::Init(Node node, int nIndex, OnSelect onSelect) {
    m_NodeData = std::move(node);
    m_nIndex = nIndex;
    m_OnSelectSlot = std::move(onSelect);
    Repaint();
    SetSelect(false);
    // Slots fill rows from left to right and go downwards. If Columns were 4, index 5 would be in
    // column 1 of row 1, at x = D_SPACE and y = -D_SPACE.
    Object().SetLocalPosition(
        {D_SPACE * static_cast<float>(nIndex % Columns), -D_SPACE * static_cast<float>(nIndex / Columns), -5});
    // An empty slot has nothing to select or follow, so it gets neither a tap handler nor
    // subscriptions.
    if (!m_NodeData) return;
    m_btnMain->Init(this, [this] {
        if (const OnSelect select = m_OnSelectSlot) select(this); // copied, since the call may destroy this slot
    });
    for (Signal<>* change : {&m_NodeData->OnChangeEquiped, &m_NodeData->OnChangeLevel, &m_NodeData->OnChangeActivate})
        change->Add(this, &SkillTreeEquipSlot::Repaint);
}

void SkillTreeEquipSlot::Repaint() {
    const bool learned = m_NodeData && m_NodeData->IsActivated();
    m_spriteIcon->Object().SetActive(m_NodeData != nullptr);
    // Off by default, so that an empty slot doesn't keep the sprite; ShowIcon gets it below if
    // there is a skill.
    m_spriteElemental->Object().SetActive(false);
    m_spriteLock->Object().SetActive(m_NodeData && !learned);
    m_spriteEquiped->Object().SetActive(learned && m_NodeData->IsEquipped());
    m_spriteLevel->Object().SetActive(learned);
    if (m_spriteNewIcon) m_spriteNewIcon->Object().SetActive(learned && m_NodeData->IsNew);
    // The marks above are switched before this return, so an empty slot ends up with all of them
    // hidden.
    if (!m_NodeData) return;
    // A skill that isn't learned is drawn from its first row, a learned one from the row of its
    // current level.
    const SkillTreeData& row = learned ? *m_NodeData->m_CurrData() : *m_NodeData->m_FirstData();
    SkillTreeUIHelper::ShowIcon(row, row.m_SkillData(), m_spriteIcon, m_spriteElemental);
    if (learned) m_textLevel->SetText(m_NodeData->m_strFinalLevel());
}

// Selecting a slot also counts as having seen the skill: IsNew is cleared on the shared node, and
// Repaint then hides the mark. Deselecting leaves the node alone.
void SkillTreeEquipSlot::SetSelect(bool selected) {
    IsSelected = selected;
    m_spriteSelected->Object().SetActive(selected);
    if (!selected || !m_NodeData) return;
    m_NodeData->IsNew = false;
    Repaint();
}

void SkillTreeEquipBox::NameFields(Fields& f) {
    f("m_SlotTemplate", m_SlotTemplate);
    f("m_trSlotHolder", m_trSlotHolder);
    f("m_StyleView", m_StyleView);
    f("m_strName", m_strName);
    f("m_strInfo", m_strInfo);
    f("m_btnMain", m_btnMain);
    f("m_Selected", m_Selected);
}

void SkillTreeEquipBox::Init(SkillTreeEquipSlot::Node node, int nIndex, OnClick onClick) {
    m_nIndex = nIndex;
    m_NodeData = std::move(node);
    m_btnMain->Init(this, [this, onClick = std::move(onClick)] {
        if (const OnClick clicked = onClick) clicked(this); // copied, since the call may destroy this box
    });
    m_EquipSlot = Instantiate(m_SlotTemplate, m_trSlotHolder);
    // The slot gets the same node and an empty callback, so it follows changes of the skill but
    // doesn't report a selection.
    m_EquipSlot->Init(m_NodeData, nIndex, {});
    // Init has just placed the slot in a grid by its index. Inside the box it belongs at the
    // origin of its holder, so this must come after Init.
    m_EquipSlot->Object().SetLocalPosition({});
    m_EquipSlot->m_btnMain->SetBlock(true); // the box handles taps
    // A node without a current row is styled like an empty box. The name and the description are
    // set only here, as the box itself doesn't subscribe to the node.
    const SkillTreeData* row = m_NodeData ? m_NodeData->m_CurrData() : nullptr;
    m_StyleView->ChangeStyle(row != nullptr, true);
    if (!row) return;
    m_strName->SetText(row->m_strName());
    m_strInfo->SetText(SkillTreeUIHelper::GetDescriptionCurr(*m_NodeData, SkillTreeUIHelper::VIEW_TYPE::SLOT, false));
}
