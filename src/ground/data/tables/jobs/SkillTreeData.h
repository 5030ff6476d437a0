#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/jobs/CharacteristicData.h"

struct OptionGameData;
struct SkillData;

enum class E_APPLY_FLAG : int {
    E_PASSIVE = 0,
    E_EQUIP = 1,
    E_ACTIVE = 2,
    E_AURA = 3
}; // E_EQUIP: passive, but only with one type of weapon
enum class SKILL_UI_TYPE : int { Active = 0, Buff = 1, Aura = 2, Passive = 3 };

/// A level of a node in a job's skill tree.
struct SkillTreeData {
    SkillTreeData() = default;
    explicit SkillTreeData(const CharacteristicData& row)
        : m_nId(row.id), m_nNameId(row.name_id), m_nDescId(row.desc_id), m_nIconId(row.icon_in),
          m_eJobBaseType(JobBaseType{row.job}), m_nCurrLevel(row.level), m_nGroupId(row.pos),
          m_nOptionId(row.option_id), m_nPage(row.page), m_nNeedLevel(row.need_level),
          m_nNeedSkill1(row.need_characteristic_pos1), m_nNeedSkill2(row.need_characteristic_pos2),
          m_nPositionX(row.ui_pos_x), m_nPositionY(row.ui_pos_y), m_nApplyFlag(row.apply_flag),
          m_nExtra1(row.value_extra), m_nExtra2(row.value_extra2), m_nBattlePower(row.add_power),
          m_nNeedSkillPoint(row.need_point), m_nNeedSkillEnchantPoint(row.need_skill_point),
          m_nStartLevel(row.have_skill), m_nRecommand(row.recommand) {}

    int m_nId, m_nNameId, m_nDescId;
    int16_t m_nIconId;
    JobBaseType m_eJobBaseType;
    uint8_t m_nCurrLevel;
    uint8_t m_nGroupId; // position of the node on its page
    int m_nOptionId;    // id of a skill; for a passive node, id of an option
    uint8_t m_nPage;
    int m_nNeedLevel;
    int m_nNeedSkill1, m_nNeedSkill2; // positions of the nodes needed first; 100: none
    uint8_t m_nPositionX, m_nPositionY;
    int m_nApplyFlag, m_nExtra1, m_nExtra2, m_nBattlePower;
    int m_nNeedSkillPoint, m_nNeedSkillEnchantPoint, m_nStartLevel, m_nRecommand;

    E_APPLY_FLAG m_eApplyFlag() const { return E_APPLY_FLAG{m_nApplyFlag}; }
    bool IsEquipable() const {
        return m_eApplyFlag() == E_APPLY_FLAG::E_ACTIVE || m_eApplyFlag() == E_APPLY_FLAG::E_AURA;
    }
    bool IsPassive() const {
        return m_eApplyFlag() == E_APPLY_FLAG::E_PASSIVE || m_eApplyFlag() == E_APPLY_FLAG::E_EQUIP;
    }
    bool NeedParentA() const { return m_nNeedSkill1 != 100; }
    bool NeedParentB() const { return m_nNeedSkill2 != 100; }
    bool NeedParent() const { return NeedParentA() || NeedParentB(); }

    int m_nSkillId() const { return m_nOptionId; }
    const SkillData* m_SkillData() const; // null if there is none
    const OptionGameData* m_OptionData() const;
    SKILL_UI_TYPE GetSkillUIType() const;
    int GetBuffCount() const;

    std::string m_strName() const;
    std::string m_strDesc() const; // still contains the placeholders
    std::string GetLevelString() const;
    std::string GetNeedLevel() const;
};
