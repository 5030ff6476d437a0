#pragma once
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UICreateData.h"

namespace ScreenWrapper {

/// Opens the chat window in the form that fits the mode; an upright screen folds first.
void RequestOpenChatting(OpenRequest createData = nullptr);
bool IsOpeningChatting(); // the screen still folds

} // namespace ScreenWrapper
