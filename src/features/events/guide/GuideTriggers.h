#pragma once
#include "engine/Ref.h"

class OrvaneUIControl;

/// Whether the playing hero is let into what a goal is about; if not, he hears from which level on.
bool IsGuideTriggerOpen(int id);

/// Opens what a guide goal is about, by its id: a row of the .cpp's table, else the window type of that key.
Ref<OrvaneUIControl> OpenGuideTrigger(int id);
