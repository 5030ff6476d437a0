#pragma once
#include "core/Singleton.h"
#include "engine/Resources.h"
#include "engine/Signal.h"
#include "engine/Template.h"
#include "patch/bundles/AssetBundleGroupName.h"

/// Downloads the resource bundles and loads what they hold.
class BundlePatchManager : public SingletonGameObject<BundlePatchManager> {
public:
    /// All bundles are downloaded and the tables preloaded.
    Signal<> OnDownloadEndAssetBundles;

    /// From a bundle of the group; absent if none has it.
    template <class T>
    Resources::Handle<T> ResourcesLoad(const AssetBundleGroupName* group, std::string_view fileName) {
        return Resources::Load<T>(Locate(group, fileName, Resources::KindOf<T>()));
    }
    template <class T>
    Ref<T> ResourcesLoadAndInstantiate(const AssetBundleGroupName* group, std::string_view fileName) {
        return Instantiate(ResourcesLoad<T>(group, fileName));
    }

    /// From the resources that came with the app, in a later frame: the thing itself or, if asked for, a new instance.
    /// `complete` gets nothing where there is none.
    template <class T>
    void LocalResourcesLoadAsync(std::string_view pathName, std::function<void(Ref<T>)> complete, bool bInstantiate) {
        Resources::LoadAsync<T>(pathName, this, [complete = std::move(complete), bInstantiate](Ref<T> loaded) {
            complete(bInstantiate ? Instantiate(loaded) : loaded);
        });
    }

private:
    /// The path of a bundle's asset; empty if no bundle of the group has it.
    static std::string Locate(const AssetBundleGroupName* group, std::string_view fileName, const ResourceKind& kind);
};
