#pragma once
#include <vector>

class Fields;

/// The text ids that name three tabs: the skill-tree window has one list a job.
struct NameList {
    std::vector<int> m_nLanguageTableId = {0, 0, 0};
    void NameFields(Fields& fields);
};
