#pragma once
#include "engine/Observable.h"
#include "engine/Template.h"
#include "engine/bundles/Hash128.h"
#include "engine/bundles/LoadRequest.h"
#include "ground/core/Hook.h"
#include "ground/core/Singleton.h"
#include "ground/data/bundles/AssetBundleGroupName.h"

#include <map>

class Texture;
struct AssetBundleDownLoadItem;

/// The result of asking whether to download deferred bundles. The game shows it to the player.
enum class DeferredBundles { AreHere, AreWanted, AreRefused };
inline constinit Hook<void(DeferredBundles)> TellOfDeferredBundles;

/// Downloads the resource bundles, keeps them open, and loads resources from them by group and plain name, ignoring
/// case:
///     BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI, "Slot");
/// Loading never starts a download. Callbacks are kept until their load is done, so pass Bound functions.
class BundlePatchManager : public SingletonGameObject<BundlePatchManager> {
public:
    using Group = const AssetBundleGroupName*;
    using Names = std::vector<std::string>;
    template <class T> using Handle = Resources::Handle<T>;
    template <class T> using Handles = std::vector<Handle<T>>;

    // Loading resources (BundleLoading.cpp).

    /// Loads a resource from the last bundle in this list that contains the name. If none does, returns null without
    /// logging. If a bundle contains the name but no valid T for it, the app restarts, unless `ignoreNullCheck` is set.
    template <class T>
    Handle<T> ResourcesLoad(const Names& bundleSubdNames, std::string_view objectName, bool ignoreNullCheck) {
        return Resources::To<T>(Search(bundleSubdNames, objectName, Want<T>(), ignoreNullCheck));
    }
    template <class T>
    Handle<T> ResourcesLoad(Group group, std::string_view fileName) {
        return ResourcesLoad<T>(BundlesOf(group), fileName, false);
    }
    /// Loads from this bundle of the group if it lists the name, otherwise from the whole group.
    template <class T>
    Handle<T> ResourcesLoad(Group group, std::string_view subName, std::string_view fileName) {
        return ResourcesLoad<T>(BundlesOf(group, subName, fileName), fileName, false);
    }
    template <class T>
    Handle<T> ResourcesLoadByKey(int assetBundleNameKey, std::string_view fileName) {
        return ResourcesLoad<T>(AssetBundleGroupName::GetByKey(assetBundleNameKey), fileName);
    }
    template <class T>
    Handle<T> TryLoadResources(Group group, std::string_view fileName) {
        return ResourcesLoad<T>(BundlesOf(group), fileName, true);
    }
    template <class T>
    Handle<T> ResourcesLoadAndInstantiate(Group group, std::string_view fileName) {
        return CopyOf<T>(ResourcesLoad<T>(group, fileName));
    }
    /// Loads a texture and, if requested, its separate alpha texture ("tile_a").
    std::array<std::shared_ptr<Texture>, 2> ResourcesLoadETC1Texture(Group group, std::string_view objectName,
                                                                     bool loadAlpha);

    /// Loads all resources of this type from every bundle of the group, or from the built-in folder of the same name if
    /// the group isn't loaded. Returns nothing if there are none.
    template <class T>
    std::optional<Handles<T>> ResourcesLoadAll(Group group) {
        Handles<T> all = Typed<T>(SearchAll(BundlesOf(group), Resources::KindOf<T>()));
        return all.empty() ? std::nullopt : std::optional(std::move(all));
    }
    /// Loads from the group that has this bundle, otherwise from the built-in folder.
    template <class T>
    Handles<T> ResourcesLoadAll(std::string_view path) {
        return Typed<T>(SearchAll(path, Resources::KindOf<T>()));
    }
    template <class T>
    Handle<T> LocalResourcesLoad(std::string_view pathName) {
        return Resources::Load<T>(pathName);
    }

    /// Loads from the first bundle in this list that contains the name. Returns an empty request if none does.
    template <class T>
    LoadRequest ResourcesLoadAsyncReq(const Names& bundleGroupSubNames, std::string_view objectName) {
        return Request(bundleGroupSubNames, objectName, Resources::KindOf<T>());
    }
    template <class T>
    LoadRequest ResourcesLoadAsyncReq(Group group, std::string_view pathname) {
        return ResourcesLoadAsyncReq<T>(BundlesOf(group), pathname);
    }
    template <class T>
    LoadRequest LocalResourcesLoadAsyncReq(std::string_view pathName) {
        return RequestLocal(pathName, Resources::KindOf<T>());
    }
    /// Returns one request for each loaded bundle of the group. With `subBundleNames`, only for these bundles: "Std"
    /// stands for the group's base path followed by "/Std".
    template <class T>
    std::vector<LoadRequest> ResourceLoadAllAsyncReq(Group group, const Names& subBundleNames = {}) {
        return RequestAll(group, subBundleNames, Resources::KindOf<T>());
    }

    using Progress = std::function<void(float)>;
    /// These throw KeyError if no loaded bundle of the group lists the name.
    template <class T>
    void ResourcesLoadAsync(Group group, std::string_view objectName, std::function<void(Handle<T>)> complete,
                            Progress progress = {}) {
        Deliver<T>(RequestListed(group, objectName, Resources::KindOf<T>(), "T"), TypeName(typeid(T)), complete,
                   progress);
    }
    template <class T>
    void ResourcesLoadAsync(Group group, std::string_view objectName,
                            std::function<void(const std::string&, Handle<T>)> complete, Progress progress = {}) {
        ResourcesLoadAsync<T>(group, objectName, [complete, name = std::string(objectName)](Handle<T> asset) {
            if (complete) complete(name, asset);
        }, progress);
    }
    template <class T1, class T2>
    void ResourcesLoadAsync(Group group, std::string_view objectName,
                            std::function<void(Handle<T1>, std::function<void(T2)>)> complete,
                            std::function<void(T2)> initializer, Progress progress = {}) {
        Deliver<T1>(RequestListed(group, objectName, Resources::KindOf<T1>(), "T1,T2"),
                    TypeName(typeid(T1)) + "," + TypeName(typeid(T2)), [complete, initializer](Handle<T1> asset) {
            if (complete) complete(asset, initializer);
        }, progress);
    }
    /// Calls `complete` once every loaded bundle of the group has loaded all its resources of this type.
    template <class T>
    void ResourcesLoadAllAsync(Group group, std::function<void(Handles<T>)> complete, Progress progress = {}) {
        StartRoutine(Collect<T>(ResourceLoadAllAsyncReq<T>(group), std::move(complete), std::move(progress)));
    }
    /// Loads a resource that came with the app: the resource itself or a new instance of it, null if there is none.
    template <class T>
    void LocalResourcesLoadAsync(std::string_view pathName, std::function<void(Handle<T>)> complete, bool bInstantiate,
                                 Progress progress = {}) {
        Deliver<T>(LocalResourcesLoadAsyncReq<T>(pathName), TypeName(typeid(T)), [=](Handle<T> asset) {
            if (bInstantiate) asset = CopyOf<T>(asset);
            if (complete) complete(asset);
        }, progress);
    }

    template <class T>
    Routine LoadAsync(LoadRequest request, std::function<void(Handle<T>)> complete) {
        co_yield request;
        if (request) complete(request.Asset<T>());
    }
    template <class T1, class T2>
    Routine LoadAsync(LoadRequest request, std::function<void(Handle<T1>, std::function<void(T2)>)> complete,
                      std::function<void(T2)> initializer) {
        co_yield request;
        if (request) complete(request.Asset<T1>(), initializer);
    }
    /// Waits until `loadIndex`, the number of finished loads, has reached `loadCount`.
    template <class T>
    Routine LoadAllAsync(std::shared_ptr<const int> loadIndex, int loadCount, std::shared_ptr<Handles<T>> list,
                         std::function<void(Handles<T>)> complete) {
        while (*loadIndex != loadCount) co_yield nullptr;
        if (complete) complete(*list);
    }

    // The open bundles (BundlePatchManager.cpp).

    struct AssetBundleData {
        std::string bundleName;
        Names assetNameList;
        std::shared_ptr<AssetBundle> assetBundle;
    };
    void AssetBundle_Add(std::shared_ptr<AssetBundle> bundle, const std::string& bundleName);
    const AssetBundleData* AssetBundle_Get(std::string_view bundleName) const;
    bool AssetBundle_Contains(std::string_view bundleName) const { return AssetBundle_Get(bundleName); }
    /// Close bundles, but keep the resources loaded from them. The Temp versions also keep the bundles'
    /// AssetBundleData.
    void AssetBundle_Unload(std::string_view bundleName);
    void AssetBundle_Unload(Group group);
    void AssetBundle_UnloadTemp(std::string_view bundleName);
    void AssetBundle_UnloadTemp(Group group);
    void AssetBundle_UnloadTemp();
    /// Closes all bundles and destroys everything loaded from them, even if it is on screen.
    void AssetBundle_AllUnload();

    bool ContainsObject(Group group, std::string_view objectName) const;
    Names GetAllAssetNames(Group group) const;
    static Group findAssetBundleName(std::string_view path) { return AssetBundleGroupName::GetByAssetbundleName(path); }
    static void SetBackgroundLoadPriority(ThreadPriority priority) { LoadRequest::SetPriority(priority); }

    // Downloading (BundleDownloads.cpp).

    /// The version of a bundle in the server's list, and the version downloaded last.
    struct BundleVersionData {
        BundleVersionData() = default;
        BundleVersionData(int version, Hash128 hash, int64_t size, std::string_view lastHashText)
            : Version(version), HASH(hash), Size(size), LastHash(Hash128::Parse(lastHashText)) {}
        int Version = 0;
        Hash128 HASH;
        int64_t Size = 0;
        Hash128 LastHash;

        static constexpr Hash128 DEAFULT_HASH{};
        bool HasLastHash() const { return LastHash != DEAFULT_HASH; }
        bool NeedsDownload() const { return HASH != LastHash; }
        bool IsDownloadable() const { return HASH != DEAFULT_HASH && Size >= 0; }
    };
    static constexpr Hash128 defaultHashValue{};

    Signal<> OnStartDownloadPatchList, OnDownloadStartAssetBundles, OnCachingStart, OnCachingEnd;
    /// Raised by the data check when all bundles are downloaded and all tables are read.
    Signal<> OnDownloadEndAssetBundles;
    Signal<int64_t, int64_t> OnAssetByteProgressUpdate; // downloaded, total
    Signal<const std::string&> OnAssetDownloadSuccessEvent;
    std::vector<std::function<Routine()>> assetCachingList; // run at the end of patching

    void SetDownloadInfo(const std::vector<AssetBundleDownLoadItem>& items);
    bool HasServerBundleVersion(std::string_view bundleName) const;
    /// The bundles to download first, in the list's order. Those that need the player's consent are added to the given
    /// list instead.
    Names GetDownloadPatchAssetDataList(Names* assetFirstAfterDownList = nullptr);
    /// The total size of these bundles, without those that are already installed in the listed version.
    int64_t GetSizeDownlaodAssets(const Names& bundleNames) const;

    /// Closes all bundles, downloads those that changed, and opens them again. Emits one value at the end.
    /// startDownlaodSize is the number of bytes downloaded before; the progress starts there.
    Observable<> PatchStart(int64_t startDownlaodSize = 0);
    /// Without callbacks, an error asks the player to try again, and a fatal error restarts the app.
    using OnError = std::function<void(const std::string& bundleName, const std::string& error)>;
    Routine AssetsDownload(Names list, int64_t assetDownSize, int64_t startDownlaodSize, OnError errorResponse = {},
                           OnError fatalErrorResponse = {});
    void DownAssetBundle(const std::string& bundleName, OnError errorResponse = {}, OnError fatalErrorResponse = {});
    void StopAssetDownloads() { disposeList.Dispose(); }
    /// Asks the player whether to download groups that the data check left out, and downloads them if the answer is
    /// yes. Does nothing if one of the groups isn't deferred.
    Routine DownloadAfter(std::vector<Group> bundleGroupNameList, OnError errorResponse = {},
                          OnError fatalErrorResponse = {});
    /// All downloadable bundles of these groups, whether they changed or not. With `isAfterDown`, only those of
    /// deferred groups.
    Names GetAssetListForBundleVersion(const std::vector<Group>& clientAssetBundleGroupList, bool isAfterDown) const;
    /// Asks the player whether to download deferred bundles. The answer is 1 for yes, 0 for no.
    Routine ShowMessageDownloadAfter(std::string names, std::function<void(int)> selectExec, int64_t downsize);

    int64_t GetBytesDownloaded() const;
    int GetSubProgress() const;
    bool AssetBundleIsCached(const std::string& bundleName, Hash128 hash) const;

    void OnWake() override;

private:
    void OnDestroyCall() override;

    using Loaded = Resources::Loaded;
    struct Wanted {
        const ResourceKind& kind;
        bool (*fits)(const Loaded&); // a template may not have the component
        bool isComponent;
    };
    template <class T>
    static Wanted Want() {
        return {Resources::KindOf<T>(),
                [](const Loaded& loaded) { return static_cast<bool>(Resources::To<T>(loaded)); },
                std::is_base_of_v<Component, T>};
    }
    template <class T>
    static Handle<T> CopyOf(const Handle<T>& asset) {
        if constexpr (!hasResourceKind<T>) return Instantiate(asset);
        else if constexpr (std::is_copy_constructible_v<T>) return asset ? std::make_shared<T>(*asset) : nullptr;
        else return asset;
    }
    template <class T>
    static Handles<T> Typed(const std::vector<Loaded>& loaded) {
        Handles<T> all;
        for (const Loaded& each : loaded)
            if (auto asset = Resources::To<T>(each)) all.push_back(std::move(asset));
        return all;
    }
    template <class T>
    void Deliver(const LoadRequest& request, std::string types, std::function<void(Handle<T>)> complete,
                 Progress progress) {
        Observe(request, std::move(types), std::move(progress), [complete](const LoadRequest& done) {
            if (complete) complete(done.Asset<T>());
        });
    }
    template <class T>
    Routine Collect(std::vector<LoadRequest> requests, std::function<void(Handles<T>)> complete, Progress progress) {
        const auto finished = std::make_shared<int>(0);
        const auto all = std::make_shared<Handles<T>>();
        for (const LoadRequest& request : requests)
            Observe(request, TypeName(typeid(T)), progress, [=](const LoadRequest& done) {
                std::ranges::copy(done.AllAssets<T>(), std::back_inserter(*all));
                ++*finished;
            });
        co_yield LoadAllAsync<T>(finished, static_cast<int>(requests.size()), all, complete);
    }

    static const Names& BundlesOf(Group group);
    Names BundlesOf(Group group, std::string_view subName, std::string_view fileName) const;
    AssetBundle* Listing(std::string_view bundleName, std::string_view objectName) const;
    Loaded Search(const Names& bundles, std::string_view objectName, const Wanted& wanted, bool ignoreNullCheck);
    std::vector<Loaded> SearchAll(const Names& bundles, const ResourceKind& kind, std::string_view fallback = {});
    std::vector<Loaded> SearchAll(std::string_view path, const ResourceKind& kind);
    LoadRequest Request(const Names& bundles, std::string_view objectName, const ResourceKind& kind);
    LoadRequest RequestListed(Group group, std::string_view objectName, const ResourceKind& kind, const char* form);
    static LoadRequest RequestLocal(std::string_view pathName, const ResourceKind& kind);
    std::vector<LoadRequest> RequestAll(Group group, const Names& subBundleNames, const ResourceKind& kind);
    void Observe(const LoadRequest& request, std::string types, Progress progress,
                 std::function<void(const LoadRequest&)> done);

    struct Fetch;
    using AfterDown = AssetBundleGroupName::AssetBundleGroupAfterDown;
    Routine PatchRun(Observer<Unit> out, int64_t startDownlaodSize);
    Routine AskAndFetch(std::vector<const AfterDown*> entries, Names deferred);
    Routine RunCachingRoutines();
    BundleVersionData* VersionOf(std::string_view bundleName);
    void OnFetched(const Fetch& fetch, std::shared_ptr<AssetBundle> bundle);
    void OnFetchFailed(const Fetch& fetch, const Failure& failure);

    std::map<std::string, AssetBundleData, std::less<>> bundleDic;
    std::vector<std::pair<std::string, BundleVersionData>> serverBundleVersionDataDic; // in the order of the list
    Subscriptions disposeList;
    int assetDownCount = 0;                      // for the current batch, like the next two
    std::map<std::string, float> uniqueProgress; // 0 to 1
    std::map<std::string, int64_t> byteProgress;
};
