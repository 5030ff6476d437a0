#pragma once
#include "engine/DataAsset.h"
#include "engine/Pending.h"

/// The achievements reported to the games platform.
class SocialNetworkAchievementsSetting : public DataAsset {
public:
    void NameFields(Fields&) override { PENDING("achievement settings"); }
    void Init() { PENDING("achievements by kind"); }
};
