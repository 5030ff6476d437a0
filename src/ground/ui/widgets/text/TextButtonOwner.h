#pragma once
#include "engine/Component.h"

class CommonButton;

/// Says what the buttons inside the texts below it do. A text makes new ones whenever it is laid out, which the letters
/// of other texts can cause too.
class TextButtonOwner : public Component {
public:
    virtual void Wire(CommonButton& button) = 0;
};
