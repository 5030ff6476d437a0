/*
 * Draws one skill at its place in the skill tree and opens its details when tapped. Init ties the
 * slot to a node and draws it; after that the node's signals drive it, activation redrawing the
 * whole slot and a level change just the texts and the level-up mark. OnFrame moves the marks that
 * are switched on, starting from the positions stored in OnWake, which must therefore run before
 * the first hop.
 */
#include "features/growth/skilltree/SkillTreeSlot.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/growth/skilltree/Game_Popup_SkillTree_Detail.h"
#include "features/growth/skilltree/SkillTreeUIHelper.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/text/StyleView.h"

COMPONENT(SkillTreeSlot);

void SkillTreeSlot::NameFields(Fields& f) {
    f("m_StyleView", m_StyleView);
    f("m_textLevel", m_textLevel);
    f("m_textRequireLevel", m_textRequireLevel);
    f("m_spriteIcon", m_spriteIcon);
    f("m_spriteElemental", m_spriteElemental);
    f("m_btnBackGround", m_btnBackGround);
    f("m_ActiveMaskList", m_ActiveMaskList);
    f("m_PassiveMaskList", m_PassiveMaskList);
    f("skillUpMark", skillUpMark);
    f("recommendataionMark", recommendataionMark);
}

void SkillTreeSlot::OnWake() {
    skillUpButtonStartPos = skillUpMark->LocalPosition();
    recommendataionMarkStartPos = recommendataionMark->LocalPosition();
}

void SkillTreeSlot::Init(std::shared_ptr<SkillTreeNode> node) {
    // Must precede the assignment: it unsubscribes from the node held so far, which would
    // otherwise go on redrawing this slot.
    ClearEvents();
    m_NodeData = std::move(node);
    m_btnBackGround->Init(this, &SkillTreeSlot::OnClickSlot);
    Repaint();
    m_NodeData->OnChangeActivate.Add(this, &SkillTreeSlot::Repaint);
    m_NodeData->OnChangeLevel.Add(this, &SkillTreeSlot::RepaintLevel);
    const SkillTreeData& row = *m_NodeData->m_FirstData();
    // Y is negated so that higher rows of the table lie further down: column 2, row 3 lands at x =
    // 2 * D_SPACE, y = -3 * D_SPACE.
    Object().SetLocalPosition({row.m_nPositionX * D_SPACE, -D_SPACE * row.m_nPositionY, 0});
}

void SkillTreeSlot::ClearEvents() {
    // There is no node before the first Init, so there is nothing to unsubscribe from.
    if (!m_NodeData) return;
    m_NodeData->OnChangeActivate.RemoveOwner(this);
    m_NodeData->OnChangeLevel.RemoveOwner(this);
}

void SkillTreeSlot::Repaint() {
    const SkillTreeData& row = *m_NodeData->m_FirstData();
    SkillTreeUIHelper::ShowIcon(row, row.m_SkillData(), m_spriteIcon, m_spriteElemental);
    RepaintLevel();
    ChangeStyle();
    // The recommendation is for learning the skill, so the mark goes away on activation.
    recommendataionMark->SetActive(!m_NodeData->IsActivated() && m_NodeData->m_NextData() &&
                                   m_NodeData->m_NextData()->m_nRecommand > 0);
}

void SkillTreeSlot::RepaintLevel() {
    const SkillTreeData* next = m_NodeData->m_NextData();
    m_textLevel->SetText(m_NodeData->m_strFinalLevel());
    // At the highest level there is no next row, and the text becomes "LV.0".
    m_textRequireLevel->SetText(Format("LV.{0}", next ? next->m_nNeedLevel : 0));
    skillUpMark->SetActive(m_NodeData->CanLevelUp(false));
}

void SkillTreeSlot::ChangeStyle() {
    m_Style = m_NodeData->GetUIStyle();
    m_StyleView->ChangeStyle(static_cast<int>(m_Style), true);
    // Exactly one of the two frame sets is shown, whatever the style.
    const bool isPassive = m_NodeData->m_FirstData()->IsPassive();
    for (const auto& frame : m_ActiveMaskList) frame->SetActive(!isPassive);
    for (const auto& frame : m_PassiveMaskList) frame->SetActive(isPassive);
}

void SkillTreeSlot::OnClickSlot() { Game_Popup_SkillTree_Detail::Open(m_NodeData); }

// The marks jump up, stay there for a moment, and drop back.
void SkillTreeSlot::OnFrame() {
    if (!skillUpMark->ActiveSelf() && !recommendataionMark->ActiveSelf()) return;
    // `t` runs from 0 to 1.2 seconds and starts over. At 0.1 the height is (0.01 + 0.04) * 10 =
    // 0.5; from about 0.24 on it is held at 1.5 until `t` returns to 0. Both marks use the same
    // hop, so they move in step.
    const float t = std::fmod(Clock::RealTime(), 1.2f);
    const Vector3 hop{0, std::min((t * t + 0.4f * t) * 10, 1.5f), 0};
    if (skillUpMark->ActiveSelf()) skillUpMark->SetLocalPosition(skillUpButtonStartPos + hop);
    if (recommendataionMark->ActiveSelf()) recommendataionMark->SetLocalPosition(recommendataionMarkStartPos + hop);
}
