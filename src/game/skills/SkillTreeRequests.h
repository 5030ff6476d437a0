#pragma once
#include "ground/core/GlobalEvent.h"

#include <memory>

struct SkillTreeNode;

bool IsJobSkillCooling(int slot); // game/character: whether the hero's skill in that slot (from 0) is on cooldown
/// The player put a skill into a slot (from 0), or removed one.
inline constinit GlobalEvent<int /*slot*/, bool /*isFilled*/> OnChooseSkill;

/// The player's requests for the skill tree. Each is sent only if the rules allow it; the tree changes when the reply
/// arrives. Part of the SkillTreeManager.
class SkillTreeRequests {
public:
    using Node = std::shared_ptr<SkillTreeNode>;

    static void Request_ActivateSkill(const Node& node);
    static void Request_LevelUpSkill(const Node& node);
    static void Request_EquipSkill(int nPos, const Node& node);
    static void Request_UnEquipSkill(int nPos);
    static void Request_UnEquipSkillBySkillId(int nSkillId);
    // ignores skills that the job starts with; if there are no others, it tells the player
    static bool HasSkillsToForget();
    static void Request_InitSkillTree(); // costs diamonds
};
