#pragma once
#include "ground/ui/framework/layout/Arrangement.h"

// Children that take up no space and follow the size of their parent's arrangement.

/// Puts its object's sprite behind the whole arrangement: "Backing": {"margin": [8, 8]}
class Backing : public Cell {
public:
    Backing() { apart = true; }
    Vector2 margin;

    void NameFields(Fields& f) override;
    void OnLateFrame() override;
};

/// Keeps its object at a certain point of the whole arrangement: "Pin": {"to": "TopRight", "offset": [-6, -6]}
class Pin : public Cell {
public:
    Pin() { apart = true; }
    RectPos to = RectPos::Center;
    Vector2 offset;

    void NameFields(Fields& f) override;
    void OnLateFrame() override;
};

/// Keeps its object at a certain point of the screen's safe area: "ScreenPin": {"to": "TopLeft", "offset": [12, -12]}.
/// With `turnsOver`, it is at the opposite edge in portrait.
class ScreenPin : public Pin {
public:
    bool turnsOver = false;

    void NameFields(Fields& f) override;
    void OnLateFrame() override;
};
