#pragma once
#include "ground/core/NamedEnum.h"

/// The editions. A name consists of the publisher, the country and, if there are several, the store. 0 means that no
/// edition is set.
NAMED_ENUM(ProjectType, int,
    Tessary_KR = 1,
    Tessary_KR_OneStore = 2,
    Pollworth_TW = 3,
    Pollworth_TW_WebShop = 4,
    Pollworth_HK = 5,         // this edition has no settings
    Pollworth_HK_WebShop = 6, // this edition has no settings
    Tessary_ENG = 7,
    Tessary_JPN = 8,
    Marlowe_TH = 9,
    Marlowe_SEA = 10, // this edition has no settings
    Castor_Global = 11,
    Halden_Japan = 12,
)

/// Options of an edition, as bits that can be combined.
enum class ProjectOptionType : int {
    NOTHING = 0,
    Achievement = 1,
    NaverCafe = 2,
    ShareLine = 4,
    ShareFacebook = 8,
    AppsFlyer = 16,
    ALL = 2147483647,
};
constexpr ProjectOptionType operator|(ProjectOptionType a, ProjectOptionType b) {
    return static_cast<ProjectOptionType>(static_cast<int>(a) | static_cast<int>(b));
}
