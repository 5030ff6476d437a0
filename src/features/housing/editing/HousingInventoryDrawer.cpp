/*
 * Connects the drawer's toggle, tabs, filter menu and slots to its owner. The drawer holds no
 * inventory: after onChanged the owner reads the tab and filter, and hands over a new list with
 * SetSlotList. Init makes these connections, so it has to come before any use.
 */
#include "features/housing/editing/HousingInventoryDrawer.h"

#include "game/Window.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "ground/ui/widgets/toolkit/MyUIToggle.h"
#include "user/slots/lists/SlotListUI.h"

COMPONENT(HousingInventoryDrawer);

static constexpr int All = 0, FirstFloor = 1, Floors = 3, Sorted = 4; // entries of the filter menu

void HousingInventoryDrawer::NameFields(Fields& f) {
    f("uiToggle", uiToggle);
    f("toggleRoot", toggleRoot);
    f("slotView", slotView);
    f("invenFilter", invenFilter);
}

void HousingInventoryDrawer::Init(int floorCount, const std::vector<std::string>& tabs) {
    uiToggle->SetValueWithoutBlending(false);
    uiToggle->onBeforeToggleStart.Add(this, [this](Ref<MyUIToggle> toggle) {
        if (!toggle->IsOn()) invenFilter->CollapsMenu();
    });
    invenFilter->Initialize(); // the filter's OnWake may not have been called yet
    for (int floor = 0; floor < Floors; floor++) {
        const auto& line = invenFilter->dropDownItemArr.at(FirstFloor + floor);
        line->tMesh->SetText(FilledText(ValueTexts::Floor, {{ReplacingValueType::FLOOR, floor + 1}}));
        line->Object().SetActive(floor < floorCount);
    }
    invenFilter->OnChangeSelectIndex.Add(this, [this](int) { onChanged(); });
    slotView->SetActiveCloseButton(false);
    slotView->SetTabViews(tabs);
    slotView->onChangeTab = [this](int index) {
        // The tab is stored first, so that listeners of onChanged already read the new one.
        SelectTab(index);
        onChanged();
    };
    slotView->onClickSlot = [this](const CommonSlot::Showable& slot) {
        if (slot && onSlotClicked) onSlotClicked(slot);
    };
}

int HousingInventoryDrawer::Floor() const {
    const int line = invenFilter->GetSelectIndex();
    return line == All || line == Sorted ? -1 : line - FirstFloor;
}
bool HousingInventoryDrawer::IsSorted() const { return invenFilter->GetSelectIndex() == Sorted; }

// Doesn't raise onChanged itself; StartLookingMode refreshes the list after calling it.
void HousingInventoryDrawer::SelectTab(int index) { slotView->SetTab(tab = index); }

void HousingInventoryDrawer::SetSlotList(const std::vector<CommonSlot::Showable>& slots) {
    slotView->SetShowingSlots(slots, 0);
}

void HousingInventoryDrawer::Open() {
    toggleRoot->SetActive(true);
    uiToggle->SetValueWithBlending(true);
}

void HousingInventoryDrawer::PutAway() {
    invenFilter->CollapsMenu();
    // No blending, because the handle disappears right afterwards.
    uiToggle->SetValueWithoutBlending(false);
    toggleRoot->SetActive(false);
}
