#pragma once
#include "engine/net/GSObject.h"

/// What replies about work in the own house bring to the account and to the house, if one is still there.
namespace HouseWorkReplies {

void TakeUpgradedFurniture(int64_t seq, const Record& reply);
void TakePetEXP(int64_t seq, const Record& reply);

} // namespace HouseWorkReplies
