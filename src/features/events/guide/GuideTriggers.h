#pragma once
#include "engine/Ref.h"

class OrvaneUIControl;

/// Whether the current hero has unlocked the feature of a goal. If not, tells the player the required level.
bool IsGuideTriggerOpen(int id);

/// Opens the window for a guide goal. `id` is in the table in the .cpp, or else it is the key of a window type.
Ref<OrvaneUIControl> OpenGuideTrigger(int id);
