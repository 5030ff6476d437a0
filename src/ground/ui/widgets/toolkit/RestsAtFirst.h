#pragma once
#include "engine/Component.h"

/// On what lies around a window and closes it: it takes no touch in its first half second. A hasty finger goes on
/// tapping where the button was that has opened the window.
class RestsAtFirst : public Component {
public:
    void OnEnable() override;
    void OnFrame() override;

private:
    float left = 0; // seconds
};
