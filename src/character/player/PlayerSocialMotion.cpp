/*
 * Registers the social motion component; its methods are inline in the header.
 */
#include "character/player/PlayerSocialMotion.h"

COMPONENT(PlayerSocialMotion);
