#pragma once
#include "ground/core/Singleton.h"

/// A manager of this layer without work of its own.
class AssetUIManager : public SingletonGameObject<AssetUIManager> {};
