#pragma once
#include "ground/data/tables/events/AdvertisementData.h"

#include <functional>

class Mortal;

/// Asks whether to watch an ad for less of a wait until a bag can grow, or says why none can be watched now.
void OfferShorterWait(AdRewardType reward);

/// From now on each ad that ends shortens the wait. `page` hears of an ad that is ready, and of a reward or its
/// refusal; null once it has closed: an ad that ends after that still counts.
void RewardShorterWait(AdRewardType reward, const Mortal* page, std::function<void()> onReady,
                       std::function<void()> onAnswer);
