#pragma once
#include "app/patch/datacheck/DBVersionInfo.h"
#include "engine/Promise.h"

/// Installs downloaded files on worker threads. An installation always runs to its end, even if the data check is
/// cancelled, and saves the versions and hashes of all installed files. So a later error can't make them look damaged.
namespace Installation {

struct Progress {
    std::shared_ptr<DBVersionInfo> db;
    float fraction = 0;
};

/// Takes the bytes out of the records. Completes when the last worker is done, or fails with the first error.
Observable<Progress> Of(DBVersionInfo::List group, std::string key);

/// Resolved as soon as no installation is running.
Promise<> Idle();

} // namespace Installation
