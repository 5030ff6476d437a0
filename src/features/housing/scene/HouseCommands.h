#pragma once
#include "features/housing/scene/HouseResizing.h"
#include "game/hub/EnterHouse.h"

#include <string>
#include <vector>

class FObject;
struct HouseShopData;

/// Entering and leaving houses, and a house's requests to the server.
namespace HouseCommands {

void ExitHouse(); // the house is removed when the server has agreed

// Requests of the windows, each with the window's own guard. A reply changes the account and the current house, even if
// the window has closed; then `toWindow` is called.

using ToWindow = std::function<void(const RequestGuard::Answer&)>;

/// `floor` starts at 0, and is only used for changes of width.
void OnReuqestHouseExtend(RequestGuard& guard, HouseResizing::Change type, int floor, ToWindow toWindow = {});
void OnRequestBuyHouseShop(RequestGuard& guard, const HouseShopData& goods, ToWindow toWindow = {});
void OnRequestSellFurniture(RequestGuard& guard, const std::vector<int64_t>& furnitures, ToWindow toWindow = {});
enum class Look : uint8_t { Skin = 1, Background = 2 };
void OnRequestSelectHouseSkin(RequestGuard& guard, Look skinType, int skinIndex, ToWindow toWindow = {});

void OnRequestHouseHotList(RequestGuard& guard, ToWindow toWindow);
void OnRequestLikeRankList(RequestGuard& guard, int requestPage, bool withOwn, ToWindow toWindow);
void OnRequestMyHouseSkinList(RequestGuard& guard, ToWindow toWindow);
/// Collects the experience of a growing pet.
void OnRequestGrowthPetComplete(RequestGuard& guard, int64_t seq, ToWindow toWindow = {});
/// Stops a pet's growth and removes it from its place.
void OnRequestGrowthPetEnd(RequestGuard& guard, const Ref<FObject>& pet, ToWindow toWindow = {});

// Requests without a reply.

void OnRequestChangeServerHouse();
void OnRequestLoadHouseInfo();

} // namespace HouseCommands
