/*
 * Registers OrvaneUIWindow with the engine's component system through COMPONENT.
 */
#include "ui/framework/windows/OrvaneUIWindow.h"

COMPONENT(OrvaneUIWindow);
