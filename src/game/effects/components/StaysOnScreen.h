#pragma once
#include "engine/Component.h"

/// For a text above a character's head: moves it inwards while the character is at the edge of the screen.
class StaysOnScreen : public Component {
public:
    void OnLateFrame() override;
};
