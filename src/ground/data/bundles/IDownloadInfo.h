#pragma once

/// What the data check downloads first: the versions of the databases, or those of the bundles.
struct IDownloadInfo {
    virtual ~IDownloadInfo() = default;
};
