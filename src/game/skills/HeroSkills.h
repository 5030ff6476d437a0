#pragma once
#include "game/skills/SkillLevels.h"

#include <memory>
#include <vector>

class SkillTreePageList;
struct AuraPacketData;
struct SkillTreeNode;

/// The skills that the current hero has learned, and those on the three buttons. Part of the SkillTreeManager.
struct HeroSkills {
    std::shared_ptr<SkillTreePageList> m_MySkillTreeList; // null before the first join
    SkillLevels m_nSkillLevelInfoList{};                  // the levels from which the tree is built
    int m_nSkillEnchantMaxPoint = 0;                      // all points ever granted

    // By slot. These arrays start at 0, but positions (nPos) at 1.
    static constexpr int Slots = 3;
    std::array<int16_t, Slots> m_nEquipedSkillId{}; // 0: empty
    std::array<std::shared_ptr<SkillTreeNode>, Slots> m_EquipedSkillNode;

    // Cooldowns that were running when the hero joined, kept until the hero's object exists.
    std::vector<int> CooltimeList;
    void SaveAuraPacketData(std::shared_ptr<AuraPacketData> aura) { m_AuraPacketData = std::move(aura); }
    std::shared_ptr<AuraPacketData> LoadAuraPacketData() const { return m_AuraPacketData; }

protected:
    int m_nSkillPoint = 0, m_nSkillEnchantPoint = 0;
    std::shared_ptr<AuraPacketData> m_AuraPacketData;
};
