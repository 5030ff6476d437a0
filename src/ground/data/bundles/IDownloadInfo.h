#pragma once

/// What the data check fetches first: the versions of the data bases, or those of the bundles.
struct IDownloadInfo {
    virtual ~IDownloadInfo() = default;
};
