/*
 * Turns a bundle group and a file name into a resource path.
 */
#include "patch/bundles/BundlePatchManager.h"

#include "engine/Pending.h"

std::string BundlePatchManager::Locate(const AssetBundleGroupName* group, std::string_view fileName,
                                       const ResourceKind& kind) {
    // Earlier bundles hide later ones with the same file, provided the kind matches too.
    for (const std::string& bundle : group->BundleNameList)
        if (const std::string path = bundle + "/" + std::string(fileName); Resources::Has(path, kind)) return path;
    return PENDING("downloaded bundles", std::string());
}
