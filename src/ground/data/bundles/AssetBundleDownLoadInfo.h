#pragma once
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/bundles/IDownloadInfo.h"

struct CannotParseAssetPatchList : std::exception {};

struct AssetBundleDownLoadItem {
    std::string FileName;
    BundlePatchManager::BundleVersionData BundleVersionData;
};

/// The server's list of bundles, with lines such as "Public@MONSTER@001:hash:version:size".
struct AssetBundleDownLoadInfo : IDownloadInfo {
    using Item = AssetBundleDownLoadItem;
    std::vector<Item> Items; // in the file's order

    /// Throws CannotParseAssetPatchList if a line doesn't have four fields, and FormatError for an invalid number.
    static AssetBundleDownLoadInfo FromText(std::string_view text);
};
