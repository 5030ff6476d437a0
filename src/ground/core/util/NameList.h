#pragma once
#include <vector>

class Fields;

/// The text ids of the names of three tabs: the skill-tree window has one such list per job.
struct NameList {
    std::vector<int> m_nLanguageTableId = {0, 0, 0};
    void NameFields(Fields& fields);
};
