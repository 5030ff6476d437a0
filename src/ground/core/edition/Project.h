#pragma once
#include "ground/core/edition/ProjectSettingInfo.h"
#include "ground/core/edition/ProjectType.h"

/// The edition that this build serves.
namespace Project {

/// Reads it from the settings that the app was built with; once a run. Throws ArgumentError for an edition that has no
/// settings.
void Init();

ProjectType currentType();                      // 0 before Init, and where the app has no settings
Ref<const ProjectSettingInfo> curProjectInfo(); // absent then

template <std::same_as<ProjectType>... Types>
bool ContainProjectType(Types... types) {
    return ((types == currentType()) || ...);
}

/// One of the publisher's, which sign in through its own kit alone.
inline bool IsPublisherEdition() {
    using enum ProjectType;
    return ContainProjectType(Pollworth_TW, Pollworth_TW_WebShop, Pollworth_HK, Pollworth_HK_WebShop);
}

} // namespace Project
