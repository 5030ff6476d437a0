#pragma once
#include "game/skills/SkillLevels.h"

#include <memory>
#include <vector>

class SkillTreePageList;
struct AuraPacketData;
struct SkillTreeNode;

/// What the playing hero has learned, and what is on his three buttons. One of the SkillTreeManager's parts.
struct HeroSkills {
    std::shared_ptr<SkillTreePageList> m_MySkillTreeList; // none before the first join
    SkillLevels m_nSkillLevelInfoList{};                  // what it is built from
    int m_nSkillEnchantMaxPoint = 0;                      // all that were ever granted

    // By slot. A position (nPos) counts from 1, these from 0.
    static constexpr int Slots = 3;
    std::array<int16_t, Slots> m_nEquipedSkillId{}; // 0: empty
    std::array<std::shared_ptr<SkillTreeNode>, Slots> m_EquipedSkillNode;

    // What still ran when he joined, kept until his object is there.
    std::vector<int> CooltimeList;
    void SaveAuraPacketData(std::shared_ptr<AuraPacketData> aura) { m_AuraPacketData = std::move(aura); }
    std::shared_ptr<AuraPacketData> LoadAuraPacketData() const { return m_AuraPacketData; }

protected:
    int m_nSkillPoint = 0, m_nSkillEnchantPoint = 0;
    std::shared_ptr<AuraPacketData> m_AuraPacketData;
};
