/*
 * Picks the sprite names for diamonds and blue diamonds by icon set and edition. Both public
 * functions read one half of the same looked-up pair, so the check for None and the edition's
 * override apply to both alike.
 */
#include "ground/data/tables/constants/DiamondIcons.h"

#include "engine/Errors.h"
#include "ground/core/edition/ProjectType.h"

namespace {

struct DiaSprites {
    const char *dia, *blueDia;
};

DiaSprites DiaSpritesOf(IconCollectionType collectionType, ProjectType edition) {
    using enum IconCollectionType;
    if (collectionType == None)
        throw ArgumentError("collectionType이 지정되지 않았습니다. IconCollectionType은 사용되지 않습니다.");
    // Placed before the switch, so this edition uses one pair for every set; None has already
    // thrown by then.
    if (edition == ProjectType::Halden_Japan) return {"jpn_dia", "jpn_Lcoin"};
    switch (collectionType) {
    case CashShop:
    case GuildShop: return {"Shop_icon_2", "bluedia"};
    // This set has no blue icon, so GetBlueDiaSpriteName returns an empty string.
    case Package: return {"tab_1", ""};
    case Scene: return {"scene_icon_176", "bluedia"};
    case Common: return {"c_icon_42", "c_icon_109"};
    case ItemEtc: return {"gif_007", "BlueDia"};
    default: return {"", ""};
    }
}

} // namespace

std::string CommonUtil::GetDiaSpriteName(IconCollectionType collectionType, ProjectType edition) {
    return DiaSpritesOf(collectionType, edition).dia;
}

std::string CommonUtil::GetBlueDiaSpriteName(IconCollectionType collectionType, ProjectType edition) {
    return DiaSpritesOf(collectionType, edition).blueDia;
}
