#pragma once
#include "game/skills/SkillLevels.h"
#include "game/skills/SkillTreeNode.h"

#include <map>

/// A page of a skill tree. A skill's parents are on its own page.
struct SkillTreePage {
    using Node = std::shared_ptr<SkillTreeNode>;

    std::vector<Node> m_NodeList;                          // in table order
    std::vector<Node> m_ActiveNodeList, m_PassiveNodeList; // skills for the buttons, and skills that only give options

    void AddNode(std::shared_ptr<const SkillTreeGroup> group);
    void CalcNodes();                 // links each skill with its parents
    Node GetNode(int nGroupId) const; // by position
};

/// A job's skill tree, with the levels of one character. Only the nodes belong to it: their table rows are shared.
class SkillTreePageList {
public:
    using Node = SkillTreePage::Node;

    std::map<int, SkillTreePage> m_PageList; // by page number, from 1

    void AddNode(const std::shared_ptr<const SkillTreeGroup>& group);
    /// Returns a tree with the same skills, but nothing learned.
    std::shared_ptr<SkillTreePageList> Clone() const;
    void Init(const SkillLevels& levels);

    // These return null if there is no such page or skill.
    bool HasPage(int nPage) const { return m_PageList.contains(nPage); }
    const SkillTreePage* GetPage(int nPage) const { return HasPage(nPage) ? &m_PageList.at(nPage) : nullptr; }
    std::vector<Node> Nodes() const; // of all pages
    Node NodeOf(const SkillTreeData& row) const;
    Node FindNode(int nSkill_Id) const; // a learned active skill, by the id of any of its levels
    const SkillTreeData* GetSkillTreeFirstData(int nIndex) const; // by its index in SkillLevels

    int GetTotalSkillPoint() const; // points spent on learning skills
    std::array<uint8_t, SkillLevels::D_SKILLTREE_MAX_NODE> ToByteArray(int nPage) const; // the levels, in table order
};
