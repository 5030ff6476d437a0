#pragma once
#include "engine/Component.h"

class CommonButton;

/// Defines the actions of buttons in the texts below its object. A text creates new buttons whenever it is laid out,
/// which can also be caused by characters in other texts.
class TextButtonOwner : public Component {
public:
    virtual void Wire(CommonButton& button) = 0;
};
