/*
 * The request that opens the details popup; it shares ownership of the node to show.
 */
#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

#include <memory>

struct SkillTreeNode;

/// Opens the details of a skill.
struct Game_Popup_SkillTree_Detail : ScreenRequest {
    explicit Game_Popup_SkillTree_Detail(std::shared_ptr<SkillTreeNode> node);
    static void Open(std::shared_ptr<SkillTreeNode> node);
    std::shared_ptr<SkillTreeNode> m_Node;
};
