/*
 * Registers SimpleWidget with the engine's component system through COMPONENT.
 */
#include "ui/widgets/effects/SimpleWidget.h"

COMPONENT(SimpleWidget);
