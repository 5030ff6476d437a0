#pragma once
#include "engine/PerRun.h"
#include "ground/core/NamedEnum.h"

NAMED_ENUM(AssetbundleQuality, int, High = 0, Mid = 1, Low = 2)

/// The quality of the bundles, which decides the server folder they are downloaded from.
namespace AssetbundleQualityConfig {

inline PerRun<AssetbundleQuality> Current;

AssetbundleQuality DecideByMemory(int memoryMB);
/// Makes it the current quality and updates the download addresses.
void Set(AssetbundleQuality quality);

} // namespace AssetbundleQualityConfig
