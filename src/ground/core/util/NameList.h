#pragma once
#include <vector>

class Fields;

/// The text ids of the names of three tabs. The skill tree's tabs have a list of their own (SkillTreePageNameInfo.cpp).
struct NameList {
    std::vector<int> m_nLanguageTableId = {0, 0, 0};
    void NameFields(Fields& fields);
};
