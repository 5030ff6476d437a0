#pragma once
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/bundles/IDownloadInfo.h"

struct CannotParseAssetPatchList : std::exception {};

struct AssetBundleDownLoadItem {
    std::string FileName;
    BundlePatchManager::BundleVersionData BundleVersionData;
};

/// The server's list of bundles: lines of "Public@MONSTER@001:hash:version:size".
struct AssetBundleDownLoadInfo : IDownloadInfo {
    using Item = AssetBundleDownLoadItem;
    std::vector<Item> Items; // in the file's order

    /// Throws CannotParseAssetPatchList for a line without four fields, and a FormatError for a bad number.
    static AssetBundleDownLoadInfo FromText(std::string_view text);
};
