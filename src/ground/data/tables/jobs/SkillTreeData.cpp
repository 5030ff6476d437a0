/*
 * Resolves what a skill tree node refers to: its texts, its skill or option, and how the interface
 * classes it. Nothing is kept here, so each call asks the text and data managers again. The same
 * m_nOptionId serves as a skill id or an option id, depending on the accessor.
 */
#include "ground/data/tables/jobs/SkillTreeData.h"

#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/cText.h"

static constexpr int RequiresLevelText = 263142;

std::string SkillTreeData::m_strName() const { return cText::GetText(m_nNameId, "TEXT_ERROR"); }
std::string SkillTreeData::m_strDesc() const { return cText::GetText(m_nDescId, "TEXT_ERROR"); }

const SkillData* SkillTreeData::m_SkillData() const {
    return SkillDataManager::Instance()->GetData_SkillData(m_nOptionId);
}

const OptionGameData* SkillTreeData::m_OptionData() const {
    return BuffDataManager::Instance()->GetOptionData(m_nOptionId);
}

SKILL_UI_TYPE SkillTreeData::GetSkillUIType() const {
    // Checked first, so an aura that is also passive still shows as an aura.
    if (m_eApplyFlag() == E_APPLY_FLAG::E_AURA) return SKILL_UI_TYPE::Aura;
    if (IsPassive()) return SKILL_UI_TYPE::Passive;
    // A node that can't be equipped, or whose skill isn't found, ends up as Active.
    const SkillData* skill = IsEquipable() ? m_SkillData() : nullptr;
    using enum SkillType;
    return skill && skill->IsTypeOrSkill({BUFF, PARTYBUFF, AREABUFF}) ? SKILL_UI_TYPE::Buff : SKILL_UI_TYPE::Active;
}

int SkillTreeData::GetBuffCount() const {
    const SkillData* skill = m_SkillData();
    // Placeholder buffs are left out, so the count is 0 to 2.
    const auto counts = [](const BuffGameData* buff) { return buff && !buff->isError; };
    return skill ? counts(skill->m_BuffData_1()) + counts(skill->m_BuffData_2()) : 0;
}

std::string SkillTreeData::GetLevelString() const {
    // The conversion to int makes the level print as a number even if its type is character-sized.
    return GameObjectUtils::ColorForm(Format("LV.{0}", int{m_nCurrLevel}), HexColor::Red);
}

std::string SkillTreeData::GetNeedLevel() const {
    return FilledText(RequiresLevelText, {{ReplacingValueType::LEVEL, m_nNeedLevel}});
}
