#pragma once
#include "engine/Pending.h"

#include <cstdint>
#include <vector>

/// How far the account has come in the guide achievements.
class AccountGuideAchieveInfo {
public:
    void SetGuideAchieveIfNeed() { PENDING("guide achievements"); }
    void Init(const std::vector<uint8_t>& states = {}) { PENDING("guide achievements"); }
    void ClearGuideQuest(const std::vector<uint8_t>& indices) { PENDING("guide achievements"); }
};
