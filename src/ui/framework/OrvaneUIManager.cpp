#include "ui/framework/OrvaneUIManager.h"

#include "engine/Log.h"
#include "ui/framework/UICreateData.h"

void OrvaneUIManager::DebugBreakPopup(std::string_view message) { PlatformLog::Error(message); }

Ref<OrvaneUIControl> OrvaneUIManager::FindUIControlByUIView(const UIControlType*) {
    return PENDING("finding windows", Ref<OrvaneUIControl>());
}
Ref<OrvaneUIControl> OrvaneUIManager::OpenUIControl(const UIControlType*, int) {
    return PENDING("opening windows", Ref<OrvaneUIControl>());
}
Ref<OrvaneUIControl> OrvaneUIManager::OpenUIControl(const UIControlType*, std::shared_ptr<UICreateData>, UIPriorType, bool) {
    return PENDING("opening windows", Ref<OrvaneUIControl>());
}
