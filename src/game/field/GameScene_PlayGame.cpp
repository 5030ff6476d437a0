#include "game/field/GameScene_PlayGame.h"

COMPONENT(GameScene_PlayGame);
