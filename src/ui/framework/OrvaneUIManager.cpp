#include "ui/framework/OrvaneUIManager.h"

#include "engine/Log.h"

void OrvaneUIManager::DebugBreakPopup(std::string_view message) { PlatformLog::Error(message); }

Ref<OrvaneUIControl> OrvaneUIManager::FindUIControlByUIView(const UIControlType*) {
    return PENDING("finding windows", Ref<OrvaneUIControl>());
}
Ref<OrvaneUIControl> OrvaneUIManager::OpenUIControl(const UIControlType*, int) {
    return PENDING("opening windows", Ref<OrvaneUIControl>());
}
