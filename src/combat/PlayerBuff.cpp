/*
 * Applies the engine's COMPONENT macro to PlayerBuff, once for the program.
 */
#include "combat/PlayerBuff.h"

COMPONENT(PlayerBuff);
