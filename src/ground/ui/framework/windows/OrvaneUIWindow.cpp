/*
 * Registers the window component, whose methods are defined inline in its class.
 */
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

COMPONENT(OrvaneUIWindow);
