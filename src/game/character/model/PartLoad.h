#pragma once
#include "ground/data/bundles/BundlePatchManager.h"

/// An asset for a model, loaded either immediately or in the background, so that the same routine works for both.
///     const PartLoad<SceneObject> hair(background, AssetBundleGroupName::PublicPlayerHair, name);
///     co_yield hair;
template <class T>
class PartLoad {
public:
    PartLoad() = default;
    PartLoad(Resources::Handle<T> asset) : loaded(std::move(asset)) {}
    PartLoad(LoadRequest request) : request(std::move(request)) {}
    PartLoad(bool background, const AssetBundleGroupName* group, std::string_view name) {
        if (background) request = BundlePatchManager::Instance()->ResourcesLoadAsyncReq<T>(group, name);
        else loaded = BundlePatchManager::Instance()->TryLoadResources<T>(group, name);
    }

    bool Started() const { return request || loaded; }
    bool keepWaiting() const { return request && request.keepWaiting(); }
    Resources::Handle<T> Asset() const { return request ? request.Asset<T>() : loaded; }

private:
    LoadRequest request;
    Resources::Handle<T> loaded;
};

/// Runs a routine that never has to wait.
inline void RunAtOnce(const Routine& routine) {
    while (routine.Step()) {}
}
