#include "game/skills/SkillTreePageList.h"

using PageNode = SkillTreePage::Node;

void SkillTreePage::AddNode(std::shared_ptr<const SkillTreeGroup> group) {
    const auto node = std::make_shared<SkillTreeNode>(std::move(group), static_cast<int>(m_NodeList.size()));
    m_NodeList.push_back(node);
    if (node->m_FirstData()->IsEquipable()) m_ActiveNodeList.push_back(node);
    if (node->m_FirstData()->IsPassive()) m_PassiveNodeList.push_back(node);
}

void SkillTreePage::CalcNodes() {
    for (const PageNode& node : m_NodeList) {
        const SkillTreeData& row = *node->m_FirstData();
        node->m_ParentNode_A = row.NeedParentA() ? GetNode(row.m_nNeedSkill1).get() : nullptr;
        node->m_ParentNode_B = row.NeedParentB() ? GetNode(row.m_nNeedSkill2).get() : nullptr;
    }
}

PageNode SkillTreePage::GetNode(int nGroupId) const {
    for (const PageNode& node : m_NodeList)
        if (node->m_SkillGroup->m_nGroupId == nGroupId) return node;
    return nullptr;
}

void SkillTreePageList::AddNode(const std::shared_ptr<const SkillTreeGroup>& group) {
    m_PageList[group->m_FirstData->m_nPage].AddNode(group);
}

std::shared_ptr<SkillTreePageList> SkillTreePageList::Clone() const {
    const auto clone = std::make_shared<SkillTreePageList>();
    for (const PageNode& node : Nodes()) clone->AddNode(node->m_SkillGroup);
    return clone;
}

void SkillTreePageList::Init(const SkillLevels& levels) {
    for (auto& [number, page] : m_PageList) {
        for (const PageNode& node : page.m_NodeList)
            node->ApplyLevel(levels.At(number, node->m_SkillGroup->m_nGroupId));
        page.CalcNodes();
    }
}

std::vector<PageNode> SkillTreePageList::Nodes() const {
    std::vector<PageNode> all;
    for (const auto& [number, page] : m_PageList) all.insert(all.end(), page.m_NodeList.begin(), page.m_NodeList.end());
    return all;
}

PageNode SkillTreePageList::NodeOf(const SkillTreeData& row) const {
    const SkillTreePage* page = GetPage(row.m_nPage);
    const PageNode node = page ? page->GetNode(row.m_nGroupId) : nullptr;
    return node && node->m_FirstData()->m_eJobBaseType == row.m_eJobBaseType ? node : nullptr;
}

PageNode SkillTreePageList::FindNode(int nSkill_Id) const {
    for (const PageNode& node : Nodes())
        if (node->m_FirstData()->IsEquipable() && node->ContainsSkill(nSkill_Id) && node->CurrentSkill()) return node;
    return nullptr;
}

const SkillTreeData* SkillTreePageList::GetSkillTreeFirstData(int nIndex) const {
    const SkillTreePage* page = GetPage(nIndex / SkillLevels::D_SKILLTREE_MAX_NODE + 1);
    const PageNode node = page ? page->GetNode(nIndex % SkillLevels::D_SKILLTREE_MAX_NODE) : nullptr;
    return node ? node->m_FirstData() : nullptr;
}

int SkillTreePageList::GetTotalSkillPoint() const {
    int total = 0;
    for (const PageNode& node : Nodes())
        if (node->IsActivated()) total += node->m_FirstData()->m_nNeedSkillPoint;
    return total;
}

std::array<uint8_t, SkillLevels::D_SKILLTREE_MAX_NODE> SkillTreePageList::ToByteArray(int nPage) const {
    std::array<uint8_t, SkillLevels::D_SKILLTREE_MAX_NODE> levels{};
    const SkillTreePage* page = GetPage(nPage);
    for (size_t i = 0; page && i < std::min(levels.size(), page->m_NodeList.size()); i++)
        levels[i] = static_cast<uint8_t>(page->m_NodeList[i]->m_nLevel());
    return levels;
}
