#pragma once
#include "engine/PerRun.h"
#include "ground/core/NamedEnum.h"

NAMED_ENUM(AssetbundleQuality, int, High = 0, Mid = 1, Low = 2)

/// Which of the server's folders the bundles come from.
namespace AssetbundleQualityConfig {

inline PerRun<AssetbundleQuality> Current;

AssetbundleQuality DecideByMemory(int memoryMB);
/// Makes it the current one, and the download addresses follow.
void Set(AssetbundleQuality quality);

} // namespace AssetbundleQualityConfig
