/*
 * Registers the sound component; its methods are inline in the header.
 */
#include "character/player/PlayerSound.h"

COMPONENT(PlayerSound);
