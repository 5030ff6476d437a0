#pragma once
#include "features/guild/windows/GuildTab.h"

/// The crop and the ranking of those who feed it. Its buttons call the window's actions: PlantCrop, GrowingCrop,
/// GiveupGrowingCrop, DeclearHarvestCrop, HarvestCrop and ShowTotalCultureStatus.
class GuildCropTab : public GuildTab {
public:
    void Init() override;
};
