/*
 * Groups the configured achievements by type, each group sorted by value, and hands them to
 * CustomConfig when the default settings are loaded.
 */
#include "user/services/SocialNetworkAchievementsSetting.h"

#include "engine/Fields.h"
#include "ground/core/config/CustomConfig.h"

void SocialNetworkAchievementsSetting::Element::NameFields(Fields& f) {
    f("Type", Type);
    f("Value", Value);
    f("ID", ID);
}

void SocialNetworkAchievementsSetting::NameFields(Fields& f) {
    f("Desc", Desc);
    f("achievementList", achievementList);
}

void SocialNetworkAchievementsSetting::Init() {
    // Starting empty lets Init run again without doubling the entries. Below, at throws for a type
    // beyond the seven groups.
    achievements = {};
    for (const Element& each : achievementList)
        achievements.at(static_cast<size_t>(each.Type)).emplace_back(each.Value, each.ID);
    for (Steps& steps : achievements) std::ranges::stable_sort(steps, {}, &Steps::value_type::first);
}

static const bool loadsSnsAchievements = CustomConfig::OnLoadDefault.Add([] {
    const auto setting = CustomConfig::LoadFromResources<SocialNetworkAchievementsSetting>("AchievementSetting");
    // If nothing was loaded, null is still passed on.
    if (setting) setting->Init();
    CustomConfig::SetSnsAchievementsSetting(setting);
});
