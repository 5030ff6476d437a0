#pragma once
#include "ground/data/tables/events/AdvertisementData.h"

/// Asks whether to watch an ad for less of a wait until a bag can grow, or says why none can be watched now.
void OfferShorterWait(AdRewardType reward);
