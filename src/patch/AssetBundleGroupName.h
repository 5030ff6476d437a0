#pragma once
#include "core/EnumBaseType.h"

#define ASSET_BUNDLE_GROUPS(ROW)                                                                       \
    ROW(PublicUI, 120, "Public/UI",                                                                    \
        {"Public/UI/EFFECT", "Public/UI/TEMPLATE", "Public/UI/BATTLE", "Public/UI/POPUP",              \
         "Public/UI/WORLD", "Public/UI/WINDOW"})                                                       \
    ROW(PublicCustomConfig, 141, "Public/CUSTOM_CONFIG", {"Public/CUSTOM_CONFIG"})

/// The groups of downloadable bundles. The value is their common path.
struct AssetBundleGroupName : EnumBaseTypeDic<AssetBundleGroupName, int, std::string_view> {
    std::vector<std::string> BundleNameList; // in the order of search
    ENUM_ROWS(AssetBundleGroupName, ASSET_BUNDLE_GROUPS)
};
