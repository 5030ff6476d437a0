#pragma once
#include "engine/Ref.h"

class OrvaneUIControl;

/// Opens what a guide goal is about, by its id: a row of the .cpp's table, else the window type of that key.
Ref<OrvaneUIControl> OpenGuideTrigger(int id);
