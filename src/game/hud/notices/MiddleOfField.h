#pragma once
#include "engine/Component.h"

/// Its object stands in the middle of what the screen shows of the field: above an upright phone's open chat.
class MiddleOfField : public Component {
public:
    void OnLateFrame() override;
};

/// Holds boxes that stand lower while a goal's button shows, which they would lie on. Upright there is room for both.
class BelowGoalsButton : public Component {
public:
    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    float reach = 0; // of the highest box, above this object
};
