#pragma once
#include "ground/core/edition/ProjectSettingInfo.h"
#include "ground/core/edition/ProjectType.h"

/// The edition of the game that this build is for.
namespace Project {

/// Reads the edition from the app's build settings; call it once per run. Throws ArgumentError if the edition has no
/// settings.
void Init();

ProjectType currentType();                      // 0 before Init, or if the app has no settings
Ref<const ProjectSettingInfo> curProjectInfo(); // null before Init, or if the app has no settings

template <std::same_as<ProjectType>... Types>
bool ContainProjectType(Types... types) {
    return ((types == currentType()) || ...);
}

/// Whether Pollworth publishes this edition. Players then sign in only through Pollworth's SDK.
inline bool IsPublisherEdition() {
    using enum ProjectType;
    return ContainProjectType(Pollworth_TW, Pollworth_TW_WebShop, Pollworth_HK, Pollworth_HK_WebShop);
}

} // namespace Project
