/*
 * Shows a grid of slots with tabs, widget bars and a notice for an empty list, and reports what
 * the player does through handlers that may be unset. SetShowingSlots leads to Fill, which takes
 * slots from the pool and connects each filled one through Show. Later changes to a single slot
 * find it by its data with SlotOf. The tab changes only through SetTab; a tap on one is just
 * reported.
 */
#include "user/slots/lists/SlotListUI.h"

#include "engine/Fields.h"
#include "ground/ui/framework/layout/MyUILayout.h"
#include "ground/ui/framework/windows/OrvaneUIWidget.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(SlotListUI);

// Takes the handler by value, as it may replace itself.
static void Tell(auto handler, const auto&... args) {
    if (handler) handler(args...);
}

void SlotListUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("tabWidth", tabWidth);
    f("tabSpace", tabSpace);
    f("tab", tab);
    f("scrollArea", scrollArea);
    f("leftWidgetContainer", leftWidgetContainer);
    f("rightWidgetContainer", rightWidgetContainer);
    f("emptyNotificationText", emptyNotificationText);
    f("emptyNotificationButton", emptyNotificationButton);
    f("emptyNotificationButtonLabel", emptyNotificationButtonLabel);
    f("closeButton", closeButton);
}

void SlotListUI::OnWake() {
    curTabIndex = tab->SelectedIndex();
    tab->OnChange.Add(this, [this](const auto&) { TabChosen(); });
    emptyNotificationButton->OnClick.Add(this, [this] { Tell(onClickEmptyNotiButton); });
    closeButton->OnClick.Add(this, [this] { Tell(onClickCloseButton); });
}

void SlotListUI::OnDestroy() {
    OrvaneUIBase::OnDestroy();
    ReleaseSlots(slots);
}

void SlotListUI::SetActiveCloseButton(bool value) { closeButton->Object().SetActive(value); }

void SlotListUI::SetTabViews(const std::vector<std::string>& tabNames) {
    // Changing the tabs can raise OnChange as a tap would. The flag makes TabChosen ignore it.
    settingTabs = true;
    tab->SetDynamicTab(std::ssize(tabNames), tabWidth, tabSpace, true);
    for (int i = 0; i < std::ssize(tabNames); ++i) tab->SetText(i, tabNames[i]);
    settingTabs = false;
}

void SlotListUI::SetTab(int index) {
    settingTabs = true;
    curTabIndex = index;
    tab->SetSelectedIndex(index);
    settingTabs = false;
}

// Puts the old tab back and leaves the decision to the owner, who calls SetTab to accept. If tab 0
// is current and the player taps 2, selecting 0 again raises OnChange once more. That inner call
// finds 0 unchanged and reports it, then the outer call reports 2.
void SlotListUI::TabChosen() {
    if (settingTabs) return;
    const int chosen = tab->SelectedIndex();
    if (chosen != curTabIndex) tab->SetSelectedIndex(curTabIndex);
    Tell(onChangeTab, chosen);
}

void SlotListUI::SetEmptyNotificationSetting(bool value, const std::string& notification, bool showButton,
                                             const std::string& buttonLabel) {
    showEmptyNoti = value;
    showEmptyNotiWithButton = showButton;
    emptyNotificationText->SetText(notification);
    emptyNotificationButtonLabel->SetText(buttonLabel);
}

void SlotListUI::SetShowingSlots(const std::vector<Data>& items, int minimumSlotCount, bool saveScrollPos) {
    if (!saveScrollPos) return Fill(items, minimumSlotCount);
    // A refill resets the length of the content, which would lose the scroll position.
    Kit2dUIScrollableArea::KeepScrollBarAfterRefresh(scrollArea, [&] { Fill(items, minimumSlotCount); });
}

void SlotListUI::Fill(const std::vector<Data>& items, int minimumSlotCount) {
    const int filled = std::ssize(items);
    const bool notice = filled == 0 && showEmptyNoti;
    // With a minimum of 10, three items give ten slots, seven of them empty. No items give ten
    // empty slots, or none at all if the notice is shown instead. The empty cell size lets the
    // slots keep their own.
    RefillSlotGrid(*scrollArea, slots, notice ? 0 : std::max(filled, minimumSlotCount), {}, [&](int i) {
        const auto slot = TakeCommonSlot();
        if (i < filled) Show(*slot, items[i]);
        else slot->Init_TempSlot();
        return slot;
    });
    emptyNotificationText->Object().SetActive(notice);
    emptyNotificationButton->Object().SetActive(notice && showEmptyNotiWithButton);
    // Comes last, when the slots and the notice are already up to date, so the handler may fill
    // the list again.
    if (notice) Tell(onEmptyList);
}

void SlotListUI::Show(CommonSlot& slot, const Data& data) {
    // Reads the handler and the slot's data at the time of the tap, so onClickSlot may be set
    // after the slots were made.
    const auto clicked = [this](Ref<CommonSlot> touched) { Tell(onClickSlot, touched->m_ShowableData); };
    slot.Init(data, CommonSlot::OnSlot(Bound(this, clicked)));
}

// Compares with Equals rather than by address, so newly made data finds the slot of its older
// counterpart. Null data finds nothing, empty slots are passed over, and the first match wins.
Ref<CommonSlot> SlotListUI::SlotOf(const Data& data) const {
    for (const auto& slot : slots)
        if (data && slot && slot->m_ShowableData && slot->m_ShowableData->Equals(*data)) return slot;
    return nullptr;
}

void SlotListUI::ChangeSelection(const Data& data, bool value) {
    if (const auto slot = SlotOf(data)) slot->SetSelect(value);
}

void SlotListUI::SetNewIcon(const Data& data, bool value) {
    if (const auto slot = SlotOf(data)) slot->SetNewIcon(value);
}

void SlotListUI::RefreshSlot(const Data& data) {
    // Gives the slot the object that was passed in, which may hold newer values than the one it
    // showed.
    if (const auto slot = SlotOf(data)) Show(*slot, data);
}

void SlotListUI::AddWidget(int widgetPos, Ref<OrvaneUIWidget> widget) {
    const auto bar = widgetPos == 0 ? leftWidgetContainer : rightWidgetContainer;
    widget->Object().SetParent(&bar->Object(), false);
    // Covers the widget's children too, so that all of it is on the bar's layer.
    widget->Object().SetLayerOfTree(bar->Object().layer);
    bar->Refresh();
    widgetList.push_back(widget);
}

void SlotListUI::SetActiveWidget(int id, bool value) {
    // The references are checked because a widget may have been destroyed since it was added.
    const auto found = std::ranges::find_if(widgetList, [&](const auto& each) { return each && each->WidgetID == id; });
    if (found == widgetList.end()) return;
    (*found)->Object().SetActive(value);
    // Both bars are refreshed, as widgetList doesn't record which one holds the widget.
    RefreshWidgetLayout();
}

void SlotListUI::RefreshWidgetLayout() {
    leftWidgetContainer->Refresh();
    rightWidgetContainer->Refresh();
}
