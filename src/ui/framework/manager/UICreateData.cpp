/*
 * Starts creation data with the screen NONE until something sets another.
 */
#include "ui/framework/manager/UICreateData.h"

#include "ui/framework/manager/UIScreen.h"

UICreateData::UICreateData() : screen(UIScreen::NONE) {}
