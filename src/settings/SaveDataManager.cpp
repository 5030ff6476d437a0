/*
 * Registers SaveDataManager with the engine's component system through COMPONENT.
 */
#include "settings/SaveDataManager.h"

COMPONENT(SaveDataManager);
