/*
 * Registers the speech balloon component and defines its Init as a PENDING call.
 */
#include "features/chat/ChattingBalloon.h"

#include "engine/Pending.h"

COMPONENT(ChattingBalloon);

void ChattingBalloon::Init(E_CHAT_TYPE, const std::string&, float) { PENDING("speech balloons"); }
