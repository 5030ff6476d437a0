#include "features/shop/ShopCommands.h"

#include "engine/Pending.h"
#include "game/field/MultiGameManager.h"

void ShopCommands::RequestGroupPurchaseRewardInfo() { PENDING("group purchases"); }
void ShopCommands::ResetPackageData() { PENDING("daily packages"); }
