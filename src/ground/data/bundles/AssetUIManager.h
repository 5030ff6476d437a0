#pragma once
#include "ground/core/Singleton.h"

/// An empty manager, kept for compatibility.
class AssetUIManager : public SingletonGameObject<AssetUIManager> {};
