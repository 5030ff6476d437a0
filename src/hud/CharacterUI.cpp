/*
 * Registers CharacterUI as a component; its methods are in the header.
 */
#include "hud/CharacterUI.h"

COMPONENT(CharacterUI);
