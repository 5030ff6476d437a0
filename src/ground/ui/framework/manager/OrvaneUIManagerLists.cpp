/*
 * Keeps the open windows in three lists, one per priority, and derives visibility and depth from
 * the positions in them. Adding or removing a window changes a list, and SetOrder then lays that
 * list out again. Destruction is delayed: RequestDelayedClose hides and queues a window, and
 * OnLateFrame destroys it once no reply is awaited. CloseAllUIExcept works down the normal list
 * and raises OnAfterChangeUI once at its end.
 */
#include "ground/core/scenes/GameScene.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

using Control = OrvaneUIManager::Control;

namespace {

constexpr float depthStep = 100;

/// The depth at which a list of windows starts, and how many of its top windows are visible.
struct Band {
    // Counted from the top. With four system windows and a value of 3, the lowest is hidden.
    int visible;
    float firstDepth;
    bool hiddenTakeAStep;
};
// Indexed by UIPriorType, so the order must match that of the enum.
constexpr Band bands[] = {
    {1, -600, false}, // high
    {3, -700, false}, // system
    {5, -100, true},  // normal
};

size_t IndexOf(UIPriorType priorType) { return static_cast<size_t>(priorType); }
bool IsWindow(const Control& control) { return control && control->UIType->category == eUICategory::WINDOW; }

Control FindIn(const std::vector<Control>& list, const UIControlType* type) {
    for (const Control& each : list)
        if (each && each->UIType == type) return each;
    return nullptr;
}

/// Closes the windows from top to bottom. Closing one may open or close others.
void CloseEach(std::vector<Control> list, const auto& before) {
    // The list is a copy, so windows that leave during a Close don't disturb the loop. `before`
    // keeps a window open by returning false.
    for (auto each = list.rbegin(); each != list.rend(); ++each)
        if (*each && !(*each)->isDestroyed() && before(**each)) (*each)->Close();
}

} // namespace

const std::vector<Control>& OrvaneUIManager::ItemList(UIPriorType priorType) const { return lists[IndexOf(priorType)]; }

// Counts hidden windows too, and looks in all three lists, while FindUIControlByUIView leaves out
// the high one.
int OrvaneUIManager::nowShowingCount(Type uiType) const {
    int count = 0;
    for (const auto& list : lists)
        for (const Control& each : list) count += each && each->UIType == uiType;
    return count;
}

bool OrvaneUIManager::IsThereWindowUI() const {
    return std::ranges::any_of(lists, [](const auto& list) { return std::ranges::any_of(list, IsWindow); });
}

Control OrvaneUIManager::FindUIControlByUIView(Type uiType) {
    const Control found = FindIn(Instance()->ItemList(normal), uiType);
    return found ? found : FindIn(Instance()->ItemList(system), uiType);
}

bool OrvaneUIManager::CheckUIControl(Type uiType) { return FindIn(Instance()->ItemList(normal), uiType) != nullptr; }

Control OrvaneUIManager::GetTopUIControlByUIView() {
    const auto& list = Instance()->ItemList(normal);
    for (auto each = list.rbegin(); each != list.rend(); ++each)
        if (!(*each)->DeactivateIntentionally && (*each)->IsActive()) return *each;
    return nullptr;
}

Control OrvaneUIManager::FindTopUIControlByUIView(Type uiType) {
    const Control top = GetTopUIControlByUIView();
    return top && top->UIType == uiType ? top : nullptr;
}

// A system window counts as in front of the other two lists. Within a list only the top entry is
// compared, so a type that isn't open counts as covered unless the list is empty.
bool OrvaneUIManager::IsThereUIFrontOf(UIPriorType priorType, Type uiControlType) const {
    if (priorType != system && !ItemList(system).empty()) return true;
    return !ItemList(priorType).empty() && ItemList(priorType).back()->UIType != uiControlType;
}

// Hidden lower windows take no depth, so the count is capped: 3 windows give -300, 8 give -500,
// and none gives -100.
float OrvaneUIManager::GetMaxZValueForNormalUI() const {
    return -depthStep * static_cast<float>(std::clamp(CountActiveUIItem(), 1, bands[IndexOf(normal)].visible));
}

// A smaller z is nearer to the viewer. If the top WINDOW is at -200, this returns -300; without
// one it returns -200.
float OrvaneUIManager::GetTopPositionZ() const {
    const auto top = std::find_if(ItemList(normal).rbegin(), ItemList(normal).rend(), IsWindow);
    return top == ItemList(normal).rend() ? -2 * depthStep : (*top)->Object().LocalPosition().z - depthStep;
}

void OrvaneUIManager::AddUIItem(Control control, UIPriorType priorType) {
    Unlist(*control); // an open window may be initialised again
    // Asked before the window is added, as it would otherwise find itself and the signal would not
    // be raised.
    const bool isFirstWindow = IsWindow(control) && !IsThereWindowUI();
    lists[IndexOf(priorType)].push_back(control);
    // Create puts a new window under the manager itself, and it comes under the root only here.
    control->Object().SetParent(uiRoot, false);
    if (isFirstWindow) OnWindowUIShowingStateChanged(true);
    SetOrder(priorType);
    OnUIListChange();
}

// Searches only the list of the current priorType, so a window must be unlisted before its
// priorType changes.
bool OrvaneUIManager::Unlist(const OrvaneUIControl& control) {
    return std::erase(lists[IndexOf(control.priorType)], &control) > 0;
}

void OrvaneUIManager::DeleteUIItem(Control control) {
    const bool wasListed = Unlist(*control);
    // An open window that is opened again is in no list until it is ready. It may also close or fail then.
    if (IsWindow(control) && !IsThereWindowUI()) OnWindowUIShowingStateChanged(false);
    if (wasListed) SetOrder(control->priorType);
    OnUIListChange();
}

void OrvaneUIManager::Forget(OrvaneUIControl& destroyed) {
    if (!ending) DeleteUIItem(&destroyed);
}

// Of seven normal windows the lowest two are hidden, and the others get the depths -100 to -500
// from bottom to top. System and high windows start at -700 and -600, in front of all of these.
void OrvaneUIManager::SetOrder(UIPriorType priorType) {
    const Band& band = bands[IndexOf(priorType)];
    const std::vector<Control> list = ItemList(priorType); // a copy, as activating a window may change the list
    const int count = static_cast<int>(list.size());
    float depth = band.firstDepth;
    // Stops when the list no longer equals the copy, as the remaining positions would be out of
    // date.
    for (int i = 0; i < count && list == ItemList(priorType); i++) {
        OrvaneUIControl& control = *list[static_cast<size_t>(i)];
        control.UIOrder = i;
        if (i < count - band.visible) {
            control.SetVisible(false);
            continue;
        }
        // A window hidden on purpose still counts towards the visible ones. In the normal list it
        // uses up a depth; in the other two the next window gets that depth.
        if (!control.DeactivateIntentionally || band.hiddenTakeAStep)
            control.Object().SetLocalPosition({0, 0, std::exchange(depth, depth - depthStep)});
        if (!control.DeactivateIntentionally) control.SetVisible(true);
    }
    if (priorType == system) Kit2dUIManager::Instance()->SetInputForcedUse(!ItemList(system).empty());
    if (priorType != normal) return;
    if (IsActiveUIItem()) OnChangeTopPositionZ(ItemList(normal).back()->Object().name, GetMaxZValueForNormalUI());
    // Held back while CloseAllUIExcept runs.
    if (isSingleChange) OnAfterChangeUI();
}

// While a reply is awaited, closed windows are only hidden, as one of them may have sent the request.

void OrvaneUIManager::RequestDelayedClose(Control control) {
    if (!control) return;
    control->SetVisible(false);
    delayCloseRequestList.push_back(control);
}

void OrvaneUIManager::OnLateFrame() {
    // Done even while a reply is awaited. The mark keeps SetOrder from showing a closed window
    // again, and a window requested twice is queued once.
    for (const Control& each : delayCloseRequestList)
        if (each && !std::ranges::count(controlListToClose, each)) {
            each->DeactivateIntentionally = true;
            controlListToClose.push_back(each);
        }
    delayCloseRequestList.clear();
    if (IsReplyAwaited()) return;
    for (const Control& each : controlListToClose)
        if (each) Destroy(Ref(&each->Object()));
    controlListToClose.clear();
}

void OrvaneUIManager::CloseAllUI() {
    CloseAllUIExcept({UIControlType::WINDOW_DUNGEON_WAITING_ROOM, UIControlType::COMMON_POPUP_LOADING});
}

void OrvaneUIManager::CloseAllUIExcept(const std::vector<Type>& uiTypes) {
    // Reset after the catch block, so that an exception can't silence OnAfterChangeUI for good.
    isSingleChange = false;
    try {
        CloseEach(ItemList(normal), [&](OrvaneUIControl& each) {
            if (std::ranges::count(uiTypes, each.UIType)) return false;
            // Marked before Close, so that a SetOrder in between doesn't show the window again.
            each.DeactivateIntentionally = true;
            return true;
        });
    } catch (...) {
        PlatformLog::CurrentException("closing all windows");
    }
    isSingleChange = true;
    OnCloseAll();
    OnAfterChangeUI();
}

// The three scenes named here leave windows open. Any other scene also closes the waiting room,
// which CloseAllUI would spare.
void OrvaneUIManager::CloseAllUIIfNeed(const GameScene* scene) {
    if (scene != GameScene::Login && scene != GameScene::DataCheck && scene != GameScene::Field) CloseAllUIExcept({});
}

// Each list is copied when its turn comes, so it includes windows opened by closing those of an
// earlier list. OnCloseAll isn't raised here.
void OrvaneUIManager::CloseAllUIWithoutException() {
    for (const UIPriorType each : {normal, system, high}) CloseEach(ItemList(each), [](const auto&) { return true; });
}
