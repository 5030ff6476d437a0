#include "ui/framework/OrvaneUIManager.h"

#include "engine/Log.h"
#include "engine/Scene.h"
#include "ui/framework/PlainPopup.h"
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

static Ref<OrvaneUIControl> OpenPlainPopup(const std::string& message, std::function<void()> yes, std::function<void()> cancel) {
    const auto popup = SceneObject::Create("PlainPopup", &OrvaneUIManager::Instance()->Object())->Add<PlainPopup>();
    popup->message = message;
    popup->yesClick = std::move(yes);
    popup->cancelClick = std::move(cancel);
    return popup;
}
Ref<OrvaneUIControl> OrvaneUIManager::YesPopup(const std::string& message, std::function<void()> yesClick, UIPriorType) {
    return PENDING("showing popups", OpenPlainPopup(message, yesClick, {}));
}
Ref<OrvaneUIControl> OrvaneUIManager::YesNoPopup(const std::string& message, std::function<void()> yesClick,
                                                 std::function<void()> cancelClick, const std::string&, const std::string&,
                                                 UIPriorType) {
    return PENDING("showing popups", OpenPlainPopup(message, yesClick, cancelClick));
}

void OrvaneUIManager::TurnOnNetworkLoadingUI(bool on) { PENDING("showing that the network is busy", isNetworkLoadingOn = on); }
void OrvaneUIManager::CloseAllUIWithoutException() {
    for (const auto& each : Object().GetAllInChildren<OrvaneUIControl>(true)) each->Close();
}
