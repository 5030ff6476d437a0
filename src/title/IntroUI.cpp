/*
 * Registers IntroUI with the engine's component system through COMPONENT.
 */
#include "title/IntroUI.h"

COMPONENT(IntroUI);
