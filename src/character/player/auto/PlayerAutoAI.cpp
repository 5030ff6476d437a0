/*
 * Applies the engine's COMPONENT macro to PlayerAutoAI, once for the program.
 */
#include "character/player/auto/PlayerAutoAI.h"

COMPONENT(PlayerAutoAI);
