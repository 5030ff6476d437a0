#pragma once
#include "game/skills/SkillLevels.h"
#include "game/skills/SkillTreeNode.h"

#include <map>

/// A page of a skill tree. A skill's parents are on its own page.
struct SkillTreePage {
    using Node = std::shared_ptr<SkillTreeNode>;

    std::vector<Node> m_NodeList;                          // in table order
    std::vector<Node> m_ActiveNodeList, m_PassiveNodeList; // those for the buttons, and those that give options

    void AddNode(std::shared_ptr<const SkillTreeGroup> group);
    void CalcNodes();                 // links the parents
    Node GetNode(int nGroupId) const; // by position
};

/// A job's skill tree, with one character's levels. Only the nodes are its own: their rows are shared.
class SkillTreePageList {
public:
    using Node = SkillTreePage::Node;

    std::map<int, SkillTreePage> m_PageList; // by number, from 1

    void AddNode(const std::shared_ptr<const SkillTreeGroup>& group);
    /// The same skills, with nothing learned.
    std::shared_ptr<SkillTreePageList> Clone() const;
    void Init(const SkillLevels& levels);

    // What isn't there is null.
    bool HasPage(int nPage) const { return m_PageList.contains(nPage); }
    const SkillTreePage* GetPage(int nPage) const { return HasPage(nPage) ? &m_PageList.at(nPage) : nullptr; }
    std::vector<Node> Nodes() const; // of all pages
    Node NodeOf(const SkillTreeData& row) const;
    Node FindNode(int nSkill_Id) const;                           // a learned one for the buttons, by any of its levels
    const SkillTreeData* GetSkillTreeFirstData(int nIndex) const; // by its place in SkillLevels

    int GetTotalSkillPoint() const;                                                      // spent on learning
    std::array<uint8_t, SkillLevels::D_SKILLTREE_MAX_NODE> ToByteArray(int nPage) const; // the levels, in table order
};
