/*
 * Defines the window types listed in the header and picks the title window by project type.
 */
#include "ui/framework/UIControlType.h"

#include "core/edition/ProjectType.h"

DEFINE_ENUM(UIControlType, UI_CONTROL_TYPES)

const UIControlType* UIControlType::GetIntroUIType(ProjectType projectType) {
    return projectType == ProjectType::Halden_Japan ? WINDOW_LOGIN_JP : WINDOW_LOGIN;
}
