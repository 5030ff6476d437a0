#include "ground/ui/framework/manager/UICreateData.h"

#include "ground/ui/framework/manager/UIScreen.h"

UICreateData::UICreateData() : screen(UIScreen::NONE) {}
