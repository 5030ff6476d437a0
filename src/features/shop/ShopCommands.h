#pragma once
#include "engine/PerRun.h"
#include "engine/Signal.h"

namespace ShopCommands {

inline PerRun<bool> CompletedReview{true}; // in the app store
inline PerRun<bool> GetReviewItem;         // a gain after which the player may be asked for one
inline PerRun<Signal<>> OnBuyAllBeautyHandler;

void RequestGroupPurchaseRewardInfo();
void ResetPackageData();

} // namespace ShopCommands
