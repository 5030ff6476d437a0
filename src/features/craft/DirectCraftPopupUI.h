#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// Crafting without an NPC. Its request may name a recipe under "TARGET_MAKE_DATA_ID".
class DirectCraftPopupUI : public OrvaneUIPopup {
public:
    void OnStart() override;
};
