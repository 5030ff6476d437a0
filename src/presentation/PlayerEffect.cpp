/*
 * Registers PlayerEffect as a component; its methods are inline in the header.
 */
#include "presentation/PlayerEffect.h"

COMPONENT(PlayerEffect);
