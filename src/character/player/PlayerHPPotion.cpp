/*
 * Registers the potion component; its methods are inline in the header.
 */
#include "character/player/PlayerHPPotion.h"

COMPONENT(PlayerHPPotion);
