#pragma once
#include "engine/Pending.h"

/// How far the account has come in the guide achievements.
class AccountGuideAchieveInfo {
public:
    void SetGuideAchieveIfNeed() { PENDING("guide achievements"); }
    void Init() { PENDING("guide achievements"); }
};
