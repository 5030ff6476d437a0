#pragma once
#include "core/GameScene_Base.h"

/// The shared field.
class GameScene_PlayGame : public GameScene_Base {};
