#pragma once
#include "engine/Pending.h"

/// Shows the map's name or the minimap over the field.
class MapUIController {
public:
    void SetActive(bool on) { PENDING("the minimap"); }
    void SetActiveMapUI(bool on) { PENDING("the minimap"); }
    void Update() { PENDING("the minimap"); }
    void Dispose() { PENDING("the minimap"); }
};
