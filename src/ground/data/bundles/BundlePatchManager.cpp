/*
 * Keeps the table of open bundles, bundleDic, in which the loading code looks up every bundle by
 * name. AssetBundle_Add fills it, and the group versions repeat the call for each bundle name of
 * the group. Unload(false) closes a bundle but spares its loaded resources, while Unload(true),
 * used when the manager is destroyed, takes them along.
 */
#include "ground/data/bundles/BundlePatchManager.h"

#include "engine/bundles/AssetBundle.h"
#include "engine/bundles/BundleCache.h"
#include "ground/core/Debugs.h"

void BundlePatchManager::OnWake() {
    // This is 2,147,483,648, one more than a 32-bit int can hold, hence the int64_t.
    BundleCache::SetLimit(int64_t{2} << 30);
    SetBackgroundLoadPriority(ThreadPriority::BelowNormal);
}

void BundlePatchManager::OnDestroyCall() {
    StopAssetDownloads();
    AssetBundle_AllUnload();
}

void BundlePatchManager::AssetBundle_Add(std::shared_ptr<AssetBundle> bundle, const std::string& bundleName) {
    // Closes a bundle already held under this name before its entry is overwritten. The new bundle
    // must not be null, as its names are read right away.
    AssetBundle_Unload(bundleName);
    bundleDic[bundleName] = {bundleName, bundle->AssetNames(), bundle};
}

const BundlePatchManager::AssetBundleData* BundlePatchManager::AssetBundle_Get(std::string_view bundleName) const {
    const auto found = bundleDic.find(bundleName);
    return found == bundleDic.end() ? nullptr : &found->second;
}

void BundlePatchManager::AssetBundle_Unload(std::string_view bundleName) {
    // Must come before the erase, because it finds the bundle through its entry.
    AssetBundle_UnloadTemp(bundleName);
    bundleDic.erase(std::string(bundleName));
}

void BundlePatchManager::AssetBundle_Unload(Group group) {
    for (const std::string& name : BundlesOf(group)) AssetBundle_Unload(name);
}

void BundlePatchManager::AssetBundle_UnloadTemp(std::string_view bundleName) {
    if (const AssetBundleData* data = AssetBundle_Get(bundleName)) data->assetBundle->Unload(false);
}

void BundlePatchManager::AssetBundle_UnloadTemp(Group group) {
    for (const std::string& name : BundlesOf(group)) AssetBundle_UnloadTemp(name);
}

void BundlePatchManager::AssetBundle_UnloadTemp() {
    for (const AssetBundleGroupName& group : AssetBundleGroupName::GetValues()) AssetBundle_UnloadTemp(&group);
}

void BundlePatchManager::AssetBundle_AllUnload() {
    // The table is emptied before the first bundle closes, so lookups made meanwhile find nothing.
    // The try is inside the loop, so one failure doesn't keep the others open.
    for (const auto& [name, data] : std::exchange(bundleDic, {})) try {
            data.assetBundle->Unload(true);
        } catch (const std::exception& error) {
            Debugs::LogException(error);
            Debugs::LogError(name);
        }
}

bool BundlePatchManager::ContainsObject(Group group, std::string_view objectName) const {
    return std::ranges::any_of(BundlesOf(group), [&](const std::string& name) { return Listing(name, objectName); });
}

BundlePatchManager::Names BundlePatchManager::GetAllAssetNames(Group group) const {
    Names all;
    // The names were copied when each bundle was added. A name in two bundles appears twice.
    for (const std::string& name : BundlesOf(group))
        if (const AssetBundleData* data = AssetBundle_Get(name))
            all.insert(all.end(), data->assetNameList.begin(), data->assetNameList.end());
    return all;
}
