#pragma once
#include "engine/Pending.h"
#include "core/Singleton.h"
#include "engine/Signal.h"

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

private:
    int m_nSkillEnchantPoint = 0;
};
