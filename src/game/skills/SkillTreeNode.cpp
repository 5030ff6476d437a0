#include "game/skills/SkillTreeNode.h"

#include "game/skills/SkillTreeManager.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/cText.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

static int OwnLevel() {
    const auto own = FindOwnData();
    return own ? own->Level() : 0;
}

static const SkillData* AtLevel(const SkillData* skill, int level) {
    return skill ? SkillDataManager::Instance()->GetSkillData(skill->skill_group, level) : nullptr;
}

static bool Refuse(const std::string& why, bool show = true) {
    if (show) TellInField(why);
    return false;
}

void SkillTreeNode::ApplyLevel(int n) {
    const bool wasActivated = IsActivated();
    level = std::clamp(n, 0, m_nMaxLevel());
    if (!IsActivated() || !wasActivated) OnChangeActivate();
    OnChangeLevel();
}

std::string SkillTreeNode::m_strFinalLevel() const {
    const std::string text = Format("LV.{0}", m_nFinalLevel());
    return isEnhanced() ? GameObjectUtils::ColorForm(text, HexColor::Green) : text;
}

const SkillData* SkillTreeNode::CurrentSkill() const { return m_CurrData() ? m_CurrData()->m_SkillData() : nullptr; }
const SkillData* SkillTreeNode::m_FirstSkillData() const { return AtLevel(m_FirstData()->m_SkillData(), 1); }
const SkillData* SkillTreeNode::m_FinalSkillData() const { return AtLevel(CurrentSkill(), m_nFinalLevel()); }
const SkillData* SkillTreeNode::m_NextSkillData() const { return AtLevel(CurrentSkill(), m_nFinalLevel() + 1); }

bool SkillTreeNode::hasNextSkillData() const {
    return m_FirstData()->IsPassive() ? m_NextData() != nullptr : m_NextSkillData() != nullptr;
}

bool SkillTreeNode::ContainsSkill(int skillId) const {
    return std::ranges::count(m_SkillGroup->m_SkillTreeDataList, skillId, &SkillTreeData::m_nOptionId) > 0;
}

bool SkillTreeNode::CanActivate_Level() const { return OwnLevel() >= m_FirstData()->m_nNeedLevel; }

bool SkillTreeNode::CanActivate_ParentSkill() const {
    return (!m_ParentNode_A || m_ParentNode_A->IsActivated()) && (!m_ParentNode_B || m_ParentNode_B->IsActivated());
}

bool SkillTreeNode::CanActivate() const {
    constexpr int tooFewPointsText = 263153;
    if (!CanActivateWithoutPoint()) return false;
    return Skills().SkillPoint() >= m_FirstData()->m_nNeedSkillPoint || Refuse(cText::GetText(tooFewPointsText));
}

bool SkillTreeNode::CanLevelUp(bool bShowMsg) const {
    constexpr int learnFirstText = 263154, highestText = 263155, needsLevelText = 263156,
                  tooFewEnchantPointsText = 263157;
    if (!IsActivated()) return Refuse(cText::GetText(learnFirstText), bShowMsg);
    const SkillTreeData* next = m_NextData();
    if (!next) return Refuse(cText::GetText(highestText), bShowMsg);
    if (OwnLevel() < next->m_nNeedLevel) {
        return Refuse(FilledText(needsLevelText, {{ReplacingValueType::LEVEL, next->m_nNeedLevel}}), bShowMsg);
    }
    return Skills().SkillEnchantPoint() >= next->m_nNeedSkillEnchantPoint ||
           Refuse(cText::GetText(tooFewEnchantPointsText), bShowMsg);
}

E_SKILLTREE_SLOT_STYLE SkillTreeNode::GetUIStyle() const {
    using enum E_SKILLTREE_SLOT_STYLE;
    if (IsActivated()) return ACTIVATED;
    if (!CanActivate_Level()) return REQUIRE_LEVEL;
    return CanActivate_ParentSkill() ? CAN_ACTIVATE : REQUIRE_PARENT_SKILL;
}
