#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// The chat's lines over the field.
class ChattingUI : public Component {
public:
    void SetActive(bool on) { PENDING("the chat over the field"); }
};
