#pragma once
#include "user/services/SocialNetworkAchievementsSetting.h"

class SocialNetworkInfo;

/// Connects the game's progress with the achievements of a platform.
namespace AchievementResources {

const SocialNetworkAchievementsSetting::Steps& Get(SocialAchievementType type);
/// Reports the player's progress to this provider whenever it changes, until the provider is destroyed.
void Init(SocialNetworkInfo& social);

} // namespace AchievementResources
