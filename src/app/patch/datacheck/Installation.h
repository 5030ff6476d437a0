#pragma once
#include "app/patch/datacheck/DBVersionInfo.h"
#include "engine/Promise.h"

/// Installs downloaded files on worker threads. Once begun it runs to its end, whatever becomes of the data check, and
/// saves the versions and hashes of all that it installed: a later failure never makes that look damaged.
namespace Installation {

struct Progress {
    std::shared_ptr<DBVersionInfo> db;
    float fraction = 0;
};

/// Takes the records' bytes. It ends, or fails with the first failure, when the last worker is done.
Observable<Progress> Of(DBVersionInfo::List group, std::string key);

/// Resolved while none runs.
Promise<> Idle();

} // namespace Installation
