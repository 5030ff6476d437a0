#pragma once
#include "engine/Observable.h"
#include "engine/bundles/Hash128.h"

class AssetBundle;

/// The downloaded bundles on disk, each in the version that was downloaded last.
namespace BundleCache {

/// When the bundles take more bytes than this, those not used for the longest time are deleted.
void SetLimit(int64_t bytes);
bool IsReady(); // true during the run: there is no index to load
bool Holds(const std::string& bundleName, Hash128 hash);

struct Order {
    std::string name;
    // "https://...", or "file:///..." for a bundle in the app's package, which isn't copied into the cache
    std::string address;
    Hash128 hash;
    int64_t size = 0;
};
/// Mounts this version of a bundle from the cache, or downloads, checks and saves it first. Fails with a WebError or a
/// BundleError. If the cached file is damaged, it is deleted and Fetch fails with "CRC Mismatch."; the next Fetch
/// downloads it.
Observable<std::shared_ptr<AssetBundle>> Fetch(Order order, std::function<void(float)> progress);

} // namespace BundleCache
