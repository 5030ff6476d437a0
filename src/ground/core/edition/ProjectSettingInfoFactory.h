#pragma once
#include "ground/core/edition/ProjectSettingInfo.h"

namespace ProjectSettingInfoFactory {

/// Throws ArgumentError for an edition without settings.
ProjectSettingInfo Create(ProjectType projectType);

ProjectSettingInfo CreateGoogleProject(const std::string& packageName, const std::string& communityURL);
ProjectSettingInfo CreateOneStoreProject(const std::string& appID, const std::string& projectID,
                                         const std::string& communityURL);
ProjectSettingInfo CreateThirdPartyProject(eStoreType store, const std::string& downloadURL,
                                           const std::string& communityURL);

} // namespace ProjectSettingInfoFactory
