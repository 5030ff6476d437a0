#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// Keeps the names over heads that stand close together apart: who came later has theirs above. Where that is too high,
/// it doesn't show until there is room.
class PlateRoom : public Component {
public:
    bool stays = false; // others make way for it

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    Rect AtRest() const;
    Rect taken; // in the field
};
