#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// The chat's lines over the field.
class ChattingUI : public Component {
public:
    static void AddSystemMsg(const std::string& text) { PENDING("the chat over the field"); }
    void SetActive(bool on) { PENDING("the chat over the field"); }
};
