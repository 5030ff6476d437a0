#pragma once
#include "engine/Ref.h"
#include "ground/data/tables/items/GiftNames.h"

#include <optional>
#include <string>

class GSObject;
class Kit2dSprite;
class OrvaneUIControl;
struct GiftData;
struct GiftType;
enum class ProjectType : int;

/// The sets of icons that a currency is shown in.
enum class IconCollectionType : int {
    None = 0, CashShop = 1, GuildShop = 2, Package = 3, Scene = 4, Common = 5, ItemEtc = 6,
};

/// How rewards are shown.
namespace CommonUtil {

std::optional<GiftData> GetGiftDataByGSObject(const GSObject& gift);     // absent for an unknown kind or a missing key
void SetGiftDataToSprite(Ref<Kit2dSprite> sprite, const GiftData& gift); // one without an icon changes nothing
std::string GetTokenImageNameFromGiftType(const GiftType* price);
Ref<OrvaneUIControl> OpenProbabilityDetail(bool isBonus, int cashShopId);

/// Empty where the set has no such icon. Throws ArgumentError for the set None.
std::string GetDiaSpriteName(IconCollectionType collectionType, ProjectType edition);
std::string GetBlueDiaSpriteName(IconCollectionType collectionType, ProjectType edition);

} // namespace CommonUtil
