#pragma once
#include "engine/Observable.h"
#include "engine/bundles/Hash128.h"

class AssetBundle;

/// The downloaded bundles on disk: of each, the version that was fetched last.
namespace BundleCache {

/// Beyond so many bytes, those that were used longest ago go.
void SetLimit(int64_t bytes);
bool IsReady(); // it keeps no index, so from the start of the run
bool Holds(const std::string& bundleName, Hash128 hash);

struct Order {
    std::string name;
    std::string address; // "https://...", or "file:///..." for a packaged one, which is read where it lies
    Hash128 hash;
    int64_t size = 0;
};
/// Mounts that version: from the cache, else once it is downloaded, checked and saved. Fails with a WebError or a
/// BundleError. A damaged entry is dropped and fails with "CRC Mismatch.", so that the next fetch downloads it.
Observable<std::shared_ptr<AssetBundle>> Fetch(Order order, std::function<void(float)> progress);

} // namespace BundleCache
