#pragma once
#include "user/slots/CommonSlot.h"

class MyUIToggle;
class OrvaneUIDropDownMenu;
class SlotListUI;

/// The drawer of an editing window: what can be placed, under tabs, and by floor or by grade.
class HousingInventoryDrawer : public Component {
public:
    Ref<MyUIToggle> uiToggle; // open or closed
    Signal<> onChanged;       // another tab, or another filter
    std::function<void(CommonSlot::Showable)> onSlotClicked;

    void Init(int floorCount, const std::vector<std::string>& tabs);
    int Tab() const { return tab; } // 0 is all
    int Floor() const;              // only what stands there; -1: whatever it is
    bool IsSorted() const;          // the best first
    void SelectTab(int index);
    void SetSlotList(const std::vector<CommonSlot::Showable>& slots);

    Ref<SceneObject> Handle() const { return toggleRoot; } // its left edge
    void Open();
    void PutAway(); // at once, with its handle

    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> toggleRoot;
    Ref<SlotListUI> slotView;
    Ref<OrvaneUIDropDownMenu> invenFilter;
    int tab = 0;
};
