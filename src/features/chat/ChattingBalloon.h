#pragma once
#include "engine/Component.h"
#include "features/chat/ChatSaveData.h"

/// What a character has just said, over its head.
class ChattingBalloon : public Component {
public:
    void Init(E_CHAT_TYPE type, const std::string& msg, float time);
};
