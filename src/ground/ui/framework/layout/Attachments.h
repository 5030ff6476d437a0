#pragma once
#include "ground/ui/framework/layout/Arrangement.h"

// Children that take no room, and follow the room of their parent.

/// Lays its object's sprite under the whole: "Backing": {"margin": [8, 8]}
class Backing : public Cell {
public:
    Backing() { apart = true; }
    Vector2 margin;

    void NameFields(Fields& f) override;
    void OnLateFrame() override;
};

/// Keeps its object at a point of the whole: "Pin": {"to": "TopRight", "offset": [-6, -6]}
class Pin : public Cell {
public:
    Pin() { apart = true; }
    RectPos to = RectPos::Center;
    Vector2 offset;

    void NameFields(Fields& f) override;
    void OnLateFrame() override;
};

/// Keeps its object at a point of the screen's safe area: "ScreenPin": {"to": "TopLeft", "offset": [12, -12]}. One that
/// `turnsOver` is at the opposite edge while the screen is upright.
class ScreenPin : public Pin {
public:
    bool turnsOver = false;

    void NameFields(Fields& f) override;
    void OnLateFrame() override;
};
