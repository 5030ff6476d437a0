#pragma once
#include "game/hub/FieldEvents.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

/// Base class for windows with tabs and a grid of slots, one for each T. Updated when the hero picks up items.
template <class T>
class BaseInventoryListUI : public OrvaneUIControl {
public:
    std::function<std::vector<T>()> Items; // returns all entries; called for each update
    const std::vector<Ref<CommonSlot>>& ItemSlots() const { return itemSlots; }
    int CurrentTab() const { return tab ? tab->SelectedIndex() : 0; }

    void OnWake() override;
    void SetScreen(const OpenRequest&) override {
        SetEmptyMessage(0);
        Repaint();
    }
    void HideUI() override { ReleaseSlots(itemSlots); }
    void OnDestroy() override;
    void NameFields(Fields& f) override;

    void ChangeInventoryTab(int index);
    void InitItemSlotListSaveScrollPos() {
        Kit2dUIScrollableArea::KeepScrollBarAfterRefresh(scrollArea, [this] { Repaint(); });
    }

protected:
    virtual void OnChangeView(int tabIndex) {} // called before the tab's list is shown
    virtual void OnSelectItem(Ref<CommonSlot> slot) = 0;
    virtual Ref<CommonSlot> GetSlot(const T& item) = 0; // returns a slot from the pool
    virtual std::string GetTabName(int index) = 0;
    virtual bool CheckItemIsDisplayable(const T& item) { return true; }
    void Repaint();

    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<Kit2dUIToggleButtonGroup> tab; // null if there is only one list
    Ref<CustomTextMesh> emptyText;
    std::vector<Ref<CommonSlot>> itemSlots;

private:
    static constexpr int NoItemsText = 263533;
    void SetEmptyMessage(int tabIndex);
};

template <class T>
void BaseInventoryListUI<T>::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("scrollArea", scrollArea);
    f.Optional("tab", tab);
    f("emptyText", emptyText);
}

template <class T>
void BaseInventoryListUI<T>::OnWake() {
    if (tab) tab->OnChange.Add(this, [this](auto) { ChangeInventoryTab(CurrentTab()); });
    InField().OnPlayerItemAchieve.Add(this, [this] { InitItemSlotListSaveScrollPos(); });
}

template <class T>
void BaseInventoryListUI<T>::OnDestroy() {
    ReleaseSlots(itemSlots);
    OrvaneUIControl::OnDestroy();
}

template <class T>
void BaseInventoryListUI<T>::ChangeInventoryTab(int index) {
    // selecting the tab calls this function again
    if (tab && index != CurrentTab()) return tab->SetSelectedIndex(index);
    SetEmptyMessage(index);
    OnChangeView(index);
    InitItemSlotListSaveScrollPos();
}

template <class T>
void BaseInventoryListUI<T>::SetEmptyMessage(int tabIndex) {
    emptyText->SetText(FilledText(NoItemsText, {{"{item_tab}", GetTabName(tabIndex)}}));
}

template <class T>
void BaseInventoryListUI<T>::Repaint() {
    if (!Items) return;
    std::vector<T> items = Items();
    emptyText->Object().SetActive(items.empty());
    std::erase_if(items, [this](const T& item) { return !CheckItemIsDisplayable(item); });
    RefillSlotGrid(*scrollArea, itemSlots, static_cast<int>(items.size()), {},
                   [&](int index) { return GetSlot(items[index]); });
}
