#pragma once
#include "engine/Ref.h"
#include "ground/data/tables/constants/DiamondIcons.h"
#include "ground/data/tables/items/GiftNames.h"

#include <optional>
#include <string>

class GSObject;
class Kit2dSprite;
class OrvaneUIControl;
struct GiftData;
struct GiftType;

/// Functions that show rewards.
namespace CommonUtil {

std::optional<GiftData> GetGiftDataByGSObject(const GSObject& gift);     // nullopt for an unknown kind or a missing key
void SetGiftDataToSprite(Ref<Kit2dSprite> sprite, const GiftData& gift); // does nothing if the gift has no icon
std::string GetTokenImageNameFromGiftType(const GiftType* price);
Ref<OrvaneUIControl> OpenProbabilityDetail(bool isBonus, int cashShopId);

} // namespace CommonUtil
