#pragma once
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UICreateData.h"

namespace ScreenWrapper {

/// Opens the chat window that fits the screen mode; on a portrait screen, the game shrinks first.
void RequestOpenChatting(OpenRequest createData = nullptr);
bool IsOpeningChatting(); // true while the game is still shrinking

} // namespace ScreenWrapper
