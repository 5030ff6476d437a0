/*
 * Applies the engine's COMPONENT macro to PlayerBaseAttack, once for the program.
 */
#include "combat/PlayerBaseAttack.h"

COMPONENT(PlayerBaseAttack);
