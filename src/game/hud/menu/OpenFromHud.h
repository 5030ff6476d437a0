#pragma once
#include "engine/Ref.h"
#include "ground/ui/framework/manager/UICreateData.h"

class OrvaneUIControl;
struct UIControlType;

// Opens what a button over the field leads to. Absent, and only a line in the log, while there is no such window.
Ref<OrvaneUIControl> OpenFromHud(const UIControlType* type, int npcNo = 0);
Ref<OrvaneUIControl> OpenFromHud(const UIScreen* screen);
Ref<OrvaneUIControl> OpenFromHud(const OpenRequest& request, int npcNo = 0);
