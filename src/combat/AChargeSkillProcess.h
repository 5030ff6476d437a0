#pragma once
#include "engine/Ref.h"

#include <string>
#include <vector>

/// The tiers of a charge skill.
struct ChargeSkillDataBind {
    std::vector<std::string> loopIdleAnimationNameList, loopRunAnimationNameList, attackAnimationNameList;
};

/// A skill that grows while its button is held.
class AChargeSkillProcess : public Mortal {
public:
    int currentTier = 0;
    ChargeSkillDataBind chargeInfo;
};
