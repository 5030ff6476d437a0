#pragma once
#include "user/slots/CommonSlot.h"

class MyUIToggle;
class OrvaneUIDropDownMenu;
class SlotListUI;

/// The drawer of an editing window: everything that can be placed, with tabs, and a filter by floor or grade.
class HousingInventoryDrawer : public Component {
public:
    Ref<MyUIToggle> uiToggle; // opens and closes the drawer
    Signal<> onChanged;       // raised when the tab or filter has changed
    std::function<void(CommonSlot::Showable)> onSlotClicked;

    void Init(int floorCount, const std::vector<std::string>& tabs);
    int Tab() const { return tab; } // index of the selected tab; 0 lists everything
    int Floor() const;              // only pieces on this floor; -1: no filter
    bool IsSorted() const;          // whether the best entries come first
    void SelectTab(int index);
    void SetSlotList(const std::vector<CommonSlot::Showable>& slots);

    Ref<SceneObject> Handle() const { return toggleRoot; } // the handle at the drawer's left edge
    void Open();
    void PutAway(); // closes the drawer immediately, and hides its handle

    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> toggleRoot;
    Ref<SlotListUI> slotView;
    Ref<OrvaneUIDropDownMenu> invenFilter;
    int tab = 0;
};
