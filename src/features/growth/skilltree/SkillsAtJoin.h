#pragma once
#include <memory>
#include <vector>

struct AuraPacketData;

/// What still ran when the player joined, kept until the character's object is there. One of the SkillTreeManager's
/// parts.
class SkillsAtJoin {
public:
    std::vector<int> CooltimeList;
    void SaveAuraPacketData(std::shared_ptr<AuraPacketData> aura) { m_AuraPacketData = std::move(aura); }
    std::shared_ptr<AuraPacketData> LoadAuraPacketData() const { return m_AuraPacketData; }

private:
    std::shared_ptr<AuraPacketData> m_AuraPacketData;
};
