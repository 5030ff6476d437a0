#pragma once
#include "user/services/SocialNetworkAchievementsSetting.h"

class SocialNetworkInfo;

/// Connects the game's progress with the achievements of a platform.
namespace AchievementResources {

const SocialNetworkAchievementsSetting::Steps& Get(SocialAchievementType type);
/// From now on, reports the hero's level and the achievements to this provider, until the provider is destroyed.
void Init(SocialNetworkInfo& social);

} // namespace AchievementResources
