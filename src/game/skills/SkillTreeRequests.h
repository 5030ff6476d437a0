#pragma once
#include "ground/core/Occasion.h"

#include <memory>

struct SkillTreeNode;

bool IsJobSkillCooling(int slot); // game/character: of the playing one, from 0
/// He put a skill into a slot, from 0, or took it out.
inline constinit Occasion<int /*slot*/, bool /*isFilled*/> OnChooseSkill;

/// What the player asks of his skill tree. Each goes to the server if the rules allow it, and the tree follows the
/// answer. One of the SkillTreeManager's parts.
class SkillTreeRequests {
public:
    using Node = std::shared_ptr<SkillTreeNode>;

    static void Request_ActivateSkill(const Node& node);
    static void Request_LevelUpSkill(const Node& node);
    static void Request_EquipSkill(int nPos, const Node& node);
    static void Request_UnEquipSkill(int nPos);
    static void Request_UnEquipSkillBySkillId(int nSkillId);
    static bool HasSkillsToForget();     // beyond those that the job begins with; if not, it says so
    static void Request_InitSkillTree(); // for diamonds
};
