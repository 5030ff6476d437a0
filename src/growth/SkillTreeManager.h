#pragma once
#include "engine/Pending.h"
#include "core/Singleton.h"
#include "engine/Signal.h"

class GSObject;

/// The playing character's skill tree.
class SkillTreeManager : public SingletonGameObject<SkillTreeManager> {
public:
    /// Of the node in slot 0 to 2, at its level; null for an empty slot.
    const struct SkillData* EquipedSkillData(int slot) const { return PENDING("equipped skills", nullptr); }
    int SkillEnchantPoint() const { return m_nSkillEnchantPoint; }
    void SetSkillEnchantPoint(int points) {
        if (std::exchange(m_nSkillEnchantPoint, points) != points) OnChangeSkillEnchantPoint();
    }
    Signal<> OnChangeSkillEnchantPoint;
    void ParseApplyedSkillPoint(const GSObject& character) { PENDING("the skill tree"); }
    void InitEquipSkill() { PENDING("the skill tree"); }
    void EquipSkill(int slot, int16_t skillId) { PENDING("the skill tree"); }
    std::shared_ptr<struct SkillTreeNode> m_EquipedSkillNode[3];
    Signal<> OnChangeEquiped;
    std::vector<int> CooltimeList;

private:
    int m_nSkillEnchantPoint = 0;
};
