/*
 * Opens windows and popups as new objects under the manager's own object and returns their
 * control. A window records its type and creation data, a popup its message and button actions.
 * Because they are children of the manager, CloseAllUIWithoutException can reach them through the
 * object tree, with no separate list to maintain.
 */
#include "ui/framework/OrvaneUIManager.h"

#include "engine/Log.h"
#include "engine/Scene.h"
#include "ui/framework/PlainPopup.h"
#include "ui/framework/PlainWindow.h"

void OrvaneUIManager::DebugBreakPopup(std::string_view message) { PlatformLog::Error(message); }

static Ref<OrvaneUIControl> FindPlainWindow(const UIControlType* type) {
    // Types are compared by address, which works because a type is passed around as a pointer to
    // its one shared row. If two windows of a type are open, the first one found is returned.
    for (const auto& each : Scene::FindAll<PlainWindow>())
        if (each->type == type) return each;
    return nullptr;
}
static Ref<OrvaneUIControl> OpenPlainWindow(const UIControlType* type, std::shared_ptr<UICreateData> createData) {
    // The manager's object is the parent; a window created elsewhere would be missed by
    // CloseAllUIWithoutException.
    const auto window = SceneObject::Create("PlainWindow", &OrvaneUIManager::Instance()->Object())->Add<PlainWindow>();
    window->type = type;
    window->createData = std::move(createData);
    return window;
}
Ref<OrvaneUIControl> OrvaneUIManager::FindUIControlByUIView(const UIControlType* type) {
    return PENDING("finding windows", FindPlainWindow(type));
}
// Opens without creation data, so the window's createData stays null and its reader must allow for
// that.
Ref<OrvaneUIControl> OrvaneUIManager::OpenUIControl(const UIControlType* type, int) {
    return PENDING("opening windows", OpenPlainWindow(type, nullptr));
}
// Opening does not look for an open window of the same type: two calls make two windows. Use
// FindUIControlByUIView first where one is enough.
Ref<OrvaneUIControl> OrvaneUIManager::OpenUIControl(const UIControlType* type, std::shared_ptr<UICreateData> createData,
                                                    UIPriorType, bool) {
    return PENDING("opening windows", OpenPlainWindow(type, createData));
}

static Ref<OrvaneUIControl> OpenPlainPopup(const std::string& message, std::function<void()> yes,
                                           std::function<void()> cancel) {
    const auto popup = SceneObject::Create("PlainPopup", &OrvaneUIManager::Instance()->Object())->Add<PlainPopup>();
    popup->message = message;
    // An empty function is allowed for either action, since the popup checks it before calling.
    popup->yesClick = std::move(yes);
    popup->cancelClick = std::move(cancel);
    return popup;
}
Ref<OrvaneUIControl> OrvaneUIManager::YesPopup(const std::string& message, std::function<void()> yesClick,
                                               UIPriorType) {
    // The empty cancel action is what marks this as a popup with one button.
    return PENDING("showing popups", OpenPlainPopup(message, yesClick, {}));
}
Ref<OrvaneUIControl> OrvaneUIManager::YesNoPopup(const std::string& message, std::function<void()> yesClick,
                                                 std::function<void()> cancelClick, const std::string&,
                                                 const std::string&, UIPriorType) {
    return PENDING("showing popups", OpenPlainPopup(message, yesClick, cancelClick));
}

// Holds a plain flag, not a count: after two calls with true, one call with false turns it off.
void OrvaneUIManager::TurnOnNetworkLoadingUI(bool on) {
    PENDING("showing that the network is busy", isNetworkLoadingOn = on);
}
void OrvaneUIManager::CloseAllUIWithoutException() {
    for (const auto& each : Object().GetAllInChildren<OrvaneUIControl>(true)) each->Close();
}
