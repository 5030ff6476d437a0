/*
 * Finds resources by name in the open bundles and loads them, at once or through a LoadRequest.
 * The templates in the header choose the ResourceKind and convert what comes back. For a single
 * object, BundlesOf turns a group into bundle names, and Listing passes over those that aren't
 * open or don't list the object, so bundles must be in bundleDic before the call. If several
 * bundles list a name, Search goes through all of them and Request stops at the first.
 */
#include "engine/bundles/AssetBundle.h"
#include "engine/draw/Texture.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/bundles/BundleQuestions.h"

using Names = BundlePatchManager::Names;

static std::string ContentsOf(const AssetBundle& bundle) {
    std::string lines;
    for (const std::string& path : bundle.AssetPaths()) lines += path + "\n";
    return lines;
}

// CanRead only picks the wording, as the restart is requested either way. "Assetbundle is ok"
// means that the bundle can read the object although the load gave nothing usable.
static void RestartFor(const AssetBundle& bundle, std::string_view objectName) {
    const std::string message = Format(
        bundle.CanRead(objectName) ? "Asset {0} as Type(Object)\n in {1} retrieved.\nAssetbundle is ok."
                                   : "Asset {0} as Type(Object)\n in {1} returned as null.\nAssetbundle is broken.",
        objectName, bundle.name);
    RestartForBundles(message + "\nCheck please.");
}

// Where to search.

const Names& BundlePatchManager::BundlesOf(Group group) {
    // The function returns a reference, so a null group needs an empty list that outlives the
    // call.
    static const Names none;
    return group ? group->BundleNameList : none;
}

Names BundlePatchManager::BundlesOf(Group group, std::string_view subName, std::string_view fileName) const {
    if (!group || fileName.empty()) return {};
    // Membership is checked before Listing, so an open bundle outside the group is never chosen
    // here. An unknown subName is logged, one that merely lacks the file isn't, and both lead to
    // the whole group.
    if (!group->IsContainAssetBundleGroup(subName))
        PlatformLog::Error(
            Format("Cannot find asset bundle('{0}') at asset bundle group('{1}').", subName, group->Value));
    else if (Listing(subName, fileName)) return {std::string(subName)};
    return group->BundleNameList;
}

// The pointer is borrowed from the entry in bundleDic, so don't keep it after that entry is
// unloaded or replaced.
AssetBundle* BundlePatchManager::Listing(std::string_view bundleName, std::string_view objectName) const {
    const AssetBundleData* data = AssetBundle_Get(bundleName);
    return data && !objectName.empty() && data->assetBundle->Lists(objectName) ? data->assetBundle.get() : nullptr;
}

// Synchronous loading.

Resources::Loaded BundlePatchManager::Search(const Names& bundles, std::string_view objectName, const Wanted& wanted,
                                             bool ignoreNullCheck) {
    Loaded result;
    for (const std::string& name : bundles) {
        AssetBundle* bundle = Listing(name, objectName);
        if (!bundle) continue;
        const Loaded loaded = bundle->Load(objectName, wanted.kind);
        // A later bundle replaces the earlier result, even with null. The exception is a component
        // whose load gives null: if A gives a valid one and B nothing, A's stays and no restart
        // follows. For other types the same case ends in null and a restart. An object that loads
        // but doesn't fit clears the result for both.
        if (loaded || !wanted.isComponent) result = wanted.fits(loaded) ? loaded : nullptr;
        if (result || ignoreNullCheck) continue;
        PlatformLog::Error(Format("Cannot find asset data. \n{0}", ContentsOf(*bundle)));
        RestartFor(*bundle, objectName);
    }
    return result;
}

std::array<std::shared_ptr<Texture>, 2> BundlePatchManager::ResourcesLoadETC1Texture(Group group,
                                                                                     std::string_view objectName,
                                                                                     bool loadAlpha) {
    std::array<std::shared_ptr<Texture>, 2> pair;
    for (const std::string& name : BundlesOf(group)) {
        AssetBundle* bundle = Listing(name, objectName);
        if (!bundle) continue;
        pair[0] = Resources::To<Texture>(bundle->Load(objectName, Texture::Kind));
        // The alpha texture comes from the same bundle as the color, "tile_a" next to "tile". Only
        // the color is checked below, so a missing alpha leaves the second slot null without a
        // restart.
        if (loadAlpha) pair[1] = Resources::To<Texture>(bundle->Load(std::string(objectName) + "_a", Texture::Kind));
        if (pair[0]) continue;
        PlatformLog::Error(Format("Asset list in bundle : \n{0}", ContentsOf(*bundle)));
        RestartFor(*bundle, objectName);
        break;
    }
    return pair;
}

std::vector<Resources::Loaded> BundlePatchManager::SearchAll(const Names& bundles, const ResourceKind& kind,
                                                             std::string_view fallback) {
    std::vector<Loaded> all;
    for (const std::string& name : bundles) {
        const AssetBundleData* data = AssetBundle_Get(name);
        // A bundle that isn't open is replaced by a built-in folder. With a fallback path, three
        // closed bundles all read the same folder, so the check below keeps one set instead of
        // three. Resources from open bundles are added unchecked.
        const auto found = data ? data->assetBundle->LoadAll(kind)
                                : AssetBundle::BuiltIn()->LoadAll(kind, fallback.empty() ? name : fallback);
        for (const Loaded& each : found)
            if (data || std::ranges::find(all, each) == all.end()) all.push_back(each); // add the fallback only once
    }
    return all;
}

std::vector<Resources::Loaded> BundlePatchManager::SearchAll(std::string_view path, const ResourceKind& kind) {
    const Group group = findAssetBundleName(path);
    return group ? SearchAll(group->BundleNameList, kind, path) : AssetBundle::BuiltIn()->LoadAll(kind, path);
}

// Background loading.

LoadRequest BundlePatchManager::Request(const Names& bundles, std::string_view objectName, const ResourceKind& kind) {
    for (const std::string& name : bundles)
        if (AssetBundle* bundle = Listing(name, objectName)) return bundle->LoadAsync(objectName, kind);
    return {};
}

// Throws to the caller before anything is observed, so the completion callback doesn't run. The
// form only appears in the message.
LoadRequest BundlePatchManager::RequestListed(Group group, std::string_view objectName, const ResourceKind& kind,
                                              const char* form) {
    if (const LoadRequest request = Request(BundlesOf(group), objectName, kind)) return request;
    throw KeyError(Format("Error!! ResourcesLoadAsync<{0}> AssetBundleNames Not Empty!!({1}):{2}", form,
                          EnumKeyText(group), objectName));
}

LoadRequest BundlePatchManager::RequestLocal(std::string_view pathName, const ResourceKind& kind) {
    const auto [bundle, name] = AssetBundle::Locate(pathName);
    // A missing resource is logged, but the request is still made, so the caller's completion
    // handling is the same in both cases.
    if (!bundle->Has(name, kind)) PlatformLog::Error(Format("no {0} {1}", kind.name, pathName));
    return bundle->LoadAsync(name, kind);
}

std::vector<LoadRequest> BundlePatchManager::RequestAll(Group group, const Names& subBundleNames,
                                                        const ResourceKind& kind) {
    // Sub-names replace the group's own list: with the Value "ui", {"Std"} gives just "ui/Std".
    // Bundles that aren't open are skipped below, so there can be fewer requests than names.
    Names bundles = subBundleNames.empty() || !group ? BundlesOf(group) : Names();
    if (group)
        for (const std::string& each : subBundleNames) bundles.push_back(std::string(group->Value) + "/" + each);
    std::vector<LoadRequest> requests;
    for (const std::string& name : bundles)
        if (const AssetBundleData* data = AssetBundle_Get(name))
            requests.push_back(data->assetBundle->LoadAllAsync(kind));
    return requests;
}

void BundlePatchManager::Observe(const LoadRequest& request, std::string types, Progress progress,
                                 std::function<void(const LoadRequest&)> done) {
    request.Then(this, [types = std::move(types), progress = std::move(progress), done](const LoadRequest& finished) {
        // Progress is reported once, as 1, before the result is delivered. If it throws, done is
        // skipped. Standard exceptions from both are logged here and don't reach the code that
        // finishes the request.
        try {
            if (progress) progress(1);
            done(finished);
        } catch (const std::exception& error) {
            Debugs::LogError("ResourcesLoadAsync<", types, ">:", error.what());
        }
    });
}
