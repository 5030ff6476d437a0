/*
 * Registers TutorialManager with the engine's component system through COMPONENT.
 */
#include "tutorial/TutorialManager.h"

COMPONENT(TutorialManager);
