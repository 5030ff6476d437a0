#pragma once
#include "engine/Pending.h"
#include "engine/Ref.h"

#include <functional>
#include <string>
#include <vector>

/// The tiers of a charge skill.
struct ChargeSkillDataBind {
    std::vector<std::string> loopIdleAnimationNameList, loopRunAnimationNameList, attackAnimationNameList;
    float maxChargeTime = 0;
};

/// A skill that grows while its button is held.
class AChargeSkillProcess : public Mortal {
public:
    int currentTier = 0;
    ChargeSkillDataBind chargeInfo;
    bool isChannelingType = false;
    std::function<bool()> clearEffectCondition;
    void SetChargeCondition(std::function<bool()> condition) { PENDING("charge skills"); }
    void SetForcedCleanUpEffect() { PENDING("charge skills"); }
};
