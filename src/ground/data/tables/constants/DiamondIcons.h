#pragma once
#include <string>

enum class ProjectType : int;

/// The icon sets for currencies.
enum class IconCollectionType : int {
    None = 0,
    CashShop = 1,
    GuildShop = 2,
    Package = 3,
    Scene = 4,
    Common = 5,
    ItemEtc = 6,
};

namespace CommonUtil {

/// The icon for diamonds; empty if the set doesn't have one. Throws ArgumentError for the set None.
std::string GetDiaSpriteName(IconCollectionType collectionType, ProjectType edition);
std::string GetBlueDiaSpriteName(IconCollectionType collectionType, ProjectType edition);

} // namespace CommonUtil
