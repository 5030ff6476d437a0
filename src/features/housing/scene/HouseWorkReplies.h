#pragma once
#include "engine/net/GSObject.h"

/// Applies replies about upgrades to the account and, if it still exists, the house.
namespace HouseWorkReplies {

void TakeUpgradedFurniture(int64_t seq, const Record& reply);
void TakePetEXP(int64_t seq, const Record& reply);

} // namespace HouseWorkReplies
