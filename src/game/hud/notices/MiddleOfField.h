#pragma once
#include "engine/Component.h"

/// Keeps its object in the middle of the visible field. On a portrait screen with an open chat, that is above the chat.
class MiddleOfField : public Component {
public:
    void OnLateFrame() override;
};

/// The parent of boxes that move down while the quest's continue button is visible, so that the boxes don't cover it.
/// In portrait the boxes don't move, as there is room for both.
class BelowGoalsButton : public Component {
public:
    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    float reach = 0; // height of the topmost box above this object
};
