#pragma once
#include "chat/ChatSaveData.h"
#include "engine/Component.h"

/// What a character has just said, over its head.
class ChattingBalloon : public Component {
public:
    void Init(E_CHAT_TYPE type, const std::string& msg, float time);
};
