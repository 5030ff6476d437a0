#pragma once
#include "ground/data/tables/events/AdvertisementData.h"

#include <functional>

class Mortal;

/// Offers an ad that shortens the wait for the next bag extension, or says why there is none now.
void OfferShorterWait(AdRewardType reward);

/// From now on, each ad that the player has watched shortens the wait. `onReady` is called when an ad is ready,
/// `onAnswer` after a reward or its refusal, as long as `page` exists. Pass null when the page closes: ads that end
/// later still count.
void RewardShorterWait(AdRewardType reward, const Mortal* page, std::function<void()> onReady,
                       std::function<void()> onAnswer);
