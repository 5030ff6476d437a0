#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// The way into houses and out of them, and what a house asks the server.
namespace HouseCommands {

/// The house of that user; the rest is the owner's character, as it is shown there.
void EnterHouse(int uid, int cid, const std::string& name);
void ExitHouse(); // the house is torn down once the server has agreed

// Plain requests, for whoever doesn't wait for an answer. The windows send their own.

void OnRequestChangeServerHouse();
void OnRequestLoadHouseInfo();
void OnReuqestHouseExtend(uint8_t type,
                          uint8_t floor); // 1 widens a floor, 2 adds one, 3 narrows one; they count from 1
void OnRequestHouseHotList();
void OnRequestLikeRankList(int requestPage);
void OnRequestBuyHouseShop(int id, int payType, int useAmount);
void OnRequestSellFurniture(const std::vector<int64_t>& furnitures);
void OnRequestSelectHouseSkin(uint8_t skinType, int16_t skinIndex); // 1 a skin, 2 a background
void OnRequestMyHouseSkinList();

} // namespace HouseCommands
