#include "ground/ui/framework/manager/UIControlType.h"

#include "ground/core/edition/ProjectType.h"

#define PLAIN(name, key, path, ...) {{key, path}, false, __VA_ARGS__},
#define ASKED(name, key, path, ...) {{key, path}, true, __VA_ARGS__},
std::span<const UIControlType> UIControlType::Rows() {
    static const UIControlType rows[] = {UI_CONTROL_TYPES(PLAIN, ASKED)};
    return rows;
}

const UIControlType* UIControlType::GetUIControlTypeByKey(int key) {
    const UIControlType* found = GetBaseByKey(key);
    return found ? found : NONE;
}

const UIControlType* UIControlType::GetIntroUIType(ProjectType projectType) {
    return projectType == ProjectType::Halden_Japan ? WINDOW_LOGIN_JP : WINDOW_LOGIN;
}
