#pragma once
#include "engine/Component.h"

/// Of a word over somebody's head: while he is at the screen's edge, it stands further in.
class StaysOnScreen : public Component {
public:
    void OnLateFrame() override;
};
