#pragma once
#include "user/services/SocialNetworkAchievementsSetting.h"

class SocialNetworkInfo;

/// Ties the game's progress to the achievements of a platform.
namespace AchievementResources {

const SocialNetworkAchievementsSetting::Steps& Get(SocialAchievementType type);
/// From now on, until it ends, that provider is told how far the player is whenever that changes.
void Init(SocialNetworkInfo& social);

} // namespace AchievementResources
