#pragma once
#include "engine/Signal.h"
#include "ground/data/tables/jobs/SkillTreeGroup.h"

enum class E_SKILLTREE_SLOT_STYLE : int {
    ACTIVATED = 0,
    REQUIRE_LEVEL = 1,
    REQUIRE_PARENT_SKILL = 2,
    CAN_ACTIVATE = 3
};

/// A skill in a character's tree, with its current level.
struct SkillTreeNode : Mortal {
    SkillTreeNode(std::shared_ptr<const SkillTreeGroup> group, int index)
        : m_SkillGroup(std::move(group)), m_nIndex(index) {}

    const std::shared_ptr<const SkillTreeGroup> m_SkillGroup;
    const int m_nIndex;                                // the node's index in the list of its page
    Ref<SkillTreeNode> m_ParentNode_A, m_ParentNode_B; // skills to learn first; null if none
    bool IsNew = false;                                // the player hasn't seen it in the list of skills to equip yet
    Signal<> OnChangeActivate, OnChangeLevel, OnChangeEquiped;

    // Levels. 0: not learned. Items and options can add bonus levels.

    int m_nLevel() const { return level; }
    int m_nMaxLevel() const { return m_SkillGroup->m_SkillTreeDataList.back()->m_nCurrLevel; }
    bool IsActivated() const { return level > 0; }
    bool IsMaxLevel() const { return level >= m_nMaxLevel(); }
    void ApplyLevel(int n); // sets the level, limited to the maximum
    void IncreaseLevel() { ApplyLevel(level + 1); }
    void DecreaseLevel() { ApplyLevel(level - 1); }

    int m_nPlusLevel = 0;
    void ResetPlusLevel() { m_nPlusLevel = 0; }
    void AddPlusLevel(int n) { m_nPlusLevel += n; }
    bool isEnhanced() const { return m_nPlusLevel > 0; }
    int m_nFinalLevel() const { return level + m_nPlusLevel; }
    std::string m_strFinalLevel() const; // "LV.3", in green if there is a bonus

    // Table rows and skills; null if that level doesn't exist.

    const SkillTreeData* m_FirstData() const { return m_SkillGroup->m_FirstData; }
    const SkillTreeData* m_CurrData() const { return level > 0 ? m_SkillGroup->GetSkillTreeData(level) : nullptr; }
    const SkillTreeData* m_NextData() const { return m_SkillGroup->GetSkillTreeData(level + 1); }
    const SkillData* CurrentSkill() const; // without bonus levels
    const SkillData* m_FirstSkillData() const;
    const SkillData* m_FinalSkillData() const;
    const SkillData* m_NextSkillData() const;
    bool hasNextSkillData() const;
    bool ContainsSkill(int skillId) const; // whether the id is that of any level of this skill

    // The slot on the buttons.

    int m_nEquipPos = 0; // 1 to 3, or 0 for none
    bool IsEquipped() const { return m_nEquipPos != 0; }
    void Equip(int nPos) {
        m_nEquipPos = nPos;
        OnChangeEquiped();
    }
    void UnEquip() { Equip(0); }

    // What the current hero may do with the skill.

    bool CanActivate_Level() const;
    bool CanActivate_ParentSkill() const;
    bool CanActivateWithoutPoint() const { return !IsActivated() && CanActivate_Level() && CanActivate_ParentSkill(); }
    bool CanActivate() const; // shows a message if only points are missing
    bool CanLevelUp(bool bShowMsg) const;
    E_SKILLTREE_SLOT_STYLE GetUIStyle() const;

private:
    int level = 0;
};
