#include "ground/ui/framework/manager/UIControlType.h"

#include "ground/core/edition/ProjectType.h"

#define WINDOW_TYPE(name, key, path, ...) {{key, path}, __VA_ARGS__},
DEFINE_ENUM_WITH(UIControlType, UI_CONTROL_TYPES, WINDOW_TYPE)

const UIControlType* UIControlType::GetUIControlTypeByKey(int key) {
    const UIControlType* found = GetBaseByKey(key);
    return found ? found : NONE;
}

const UIControlType* UIControlType::GetIntroUIType(ProjectType projectType) {
    return projectType == ProjectType::Halden_Japan ? WINDOW_LOGIN_JP : WINDOW_LOGIN;
}
