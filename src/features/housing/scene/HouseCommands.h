#pragma once
#include "features/housing/scene/HouseResizing.h"
#include "game/hub/EnterHouse.h"

#include <string>
#include <vector>

class FObject;
struct HouseShopData;

/// The way into houses and out of them, and what a house asks the server.
namespace HouseCommands {

void ExitHouse(); // the house is torn down once the server has agreed

// What the windows ask, each through its own guard. The account and the house that shows take what a reply changes,
// also when the window has gone; `toWindow` comes after that.

using ToWindow = std::function<void(const RequestGuard::Answer&)>;

/// `floor` counts from 0, and for a change of width only.
void OnReuqestHouseExtend(RequestGuard& guard, HouseResizing::Change type, int floor, ToWindow toWindow = {});
void OnRequestBuyHouseShop(RequestGuard& guard, const HouseShopData& goods, ToWindow toWindow = {});
void OnRequestSellFurniture(RequestGuard& guard, const std::vector<int64_t>& furnitures, ToWindow toWindow = {});
enum class Look : uint8_t { Skin = 1, Background = 2 };
void OnRequestSelectHouseSkin(RequestGuard& guard, Look skinType, int skinIndex, ToWindow toWindow = {});

void OnRequestHouseHotList(RequestGuard& guard, ToWindow toWindow);
void OnRequestLikeRankList(RequestGuard& guard, int requestPage, bool withOwn, ToWindow toWindow);
void OnRequestMyHouseSkinList(RequestGuard& guard, ToWindow toWindow);
/// A pet in the house has grown,
void OnRequestGrowthPetComplete(RequestGuard& guard, int64_t seq, ToWindow toWindow = {});
/// or stops growing and leaves its place.
void OnRequestGrowthPetEnd(RequestGuard& guard, const Ref<FObject>& pet, ToWindow toWindow = {});

// Without an answer.

void OnRequestChangeServerHouse();
void OnRequestLoadHouseInfo();

} // namespace HouseCommands
