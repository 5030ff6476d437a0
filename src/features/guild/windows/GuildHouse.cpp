/*
 * Registers the component for a tab whose Init does nothing.
 */
#include "features/guild/windows/GuildHouse.h"

COMPONENT(GuildHouse);
