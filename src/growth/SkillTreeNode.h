#pragma once
#include "data/tables/jobs/SkillTreeData.h"
#include "engine/Pending.h"

/// A skill in a character's tree, at the level that it has reached.
struct SkillTreeNode {
    const SkillTreeData* m_CurrData = nullptr; // none at level 0
    bool isEnhanced() const { return PENDING("the skill tree", false); }
    const SkillData* m_FinalSkillData() const { return PENDING("the skill tree", nullptr); }
};
