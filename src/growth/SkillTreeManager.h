#pragma once
#include "core/Singleton.h"
#include "engine/Signal.h"

/// The playing character's skill tree.
class SkillTreeManager : public SingletonGameObject<SkillTreeManager> {
public:
    int SkillEnchantPoint() const { return m_nSkillEnchantPoint; }
    void SetSkillEnchantPoint(int points) {
        if (std::exchange(m_nSkillEnchantPoint, points) != points) OnChangeSkillEnchantPoint();
    }
    Signal<> OnChangeSkillEnchantPoint;

private:
    int m_nSkillEnchantPoint = 0;
};
