/*
 * Defines the bundle groups and looks a file up in a group's bundles.
 */
#include "patch/BundlePatchManager.h"

#include "engine/Pending.h"

DEFINE_ENUM(AssetBundleGroupName, ASSET_BUNDLE_GROUPS)

std::string BundlePatchManager::Locate(const AssetBundleGroupName* group, std::string_view fileName,
                                       const ResourceKind& kind) {
    // The first match wins: for PublicUI, "Public/UI/EFFECT" is tried before "Public/UI/TEMPLATE".
    for (const std::string& bundle : group->BundleNameList)
        if (const std::string path = bundle + "/" + std::string(fileName); Resources::Has(path, kind)) return path;
    return PENDING("downloaded bundles", std::string());
}
