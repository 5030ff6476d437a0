#pragma once
#include "engine/Component.h"

/// Its object stands in the middle of what the screen shows of the field: above an upright phone's open chat.
class MiddleOfField : public Component {
public:
    void OnLateFrame() override;
};
