#include "ground/core/scenes/GameScene_PlayGame.h"

COMPONENT(GameScene_PlayGame);
