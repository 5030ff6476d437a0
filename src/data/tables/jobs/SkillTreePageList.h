#pragma once
#include "engine/Pending.h"

#include <cstdint>
#include <span>

/// The pages of a job's skill tree.
class SkillTreePageList {
public:
    void Init(std::span<const uint8_t> levels) { PENDING("skill trees"); }
};
