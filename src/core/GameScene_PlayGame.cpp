/*
 * Makes the play scene known to the engine as a component.
 */
#include "core/GameScene_PlayGame.h"

COMPONENT(GameScene_PlayGame);
