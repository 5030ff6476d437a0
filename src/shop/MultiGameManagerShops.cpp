/*
 * The shop members of MultiGameManager, which name their features to PENDING.
 */
#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::RequestGroupPurchaseRewardInfo() { PENDING("group purchases"); }
void MultiGameManager::ResetPackageData() { PENDING("daily packages"); }
