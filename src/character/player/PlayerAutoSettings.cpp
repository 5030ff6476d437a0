/*
 * Registers the settings component; its methods are inline in the header.
 */
#include "character/player/PlayerAutoSettings.h"

COMPONENT(PlayerAutoSettings);
