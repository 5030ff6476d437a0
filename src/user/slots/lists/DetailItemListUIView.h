/*
 * Keeps a scrolling grid of slots next to a panel with the details of one item, and ties them
 * together through the selected slot. ShowList refills the grid with what CreateSlot returns; a
 * slot from TakeItemSlot calls ShowDesc when it is tapped and then takes over the highlight.
 * HideDesc closes the panel and drops the selection. Init has to come first, as HideDesc uses the
 * details slot that Init creates.
 */
#pragma once
#include "engine/Fields.h"
#include "engine/Template.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

/// A grid of items that moves aside to show details of the selected one. Derived classes create the slots and fill in
/// the details.
template <class T>
class DetailItemListUIView : public Component {
public:
    Ref<SceneObject> listPanel, descPanel, descPanelSlotPos;
    Vector3 listPanelPosOnShowDesc{-18.4f, 0, 0}, listPanelPosOnHideDesc; // values for Kit/DetailItemList
    Ref<Kit2dUIScrollableArea> scroll;
    Ref<CustomTextMesh> nameText, descNameText;
    Ref<Kit2dUIItem> confirmButton, closeDescButton, closeButton;
    std::vector<Ref<CommonSlot>> slots;
    // The size of a grid cell in world units. RefillSlotGrid scales the slots to its x.
    Vector2 slotSize{12.5333f, 12.5333f};
    Ref<CommonSlot> commonSlotPrefab, descPanelSlot, currentSelectedSlot;

    virtual void Init() {
        commonSlotPrefab = CommonSlotTemplate();
        descPanelSlot = Instantiate(commonSlotPrefab, descPanelSlotPos);
        descPanelSlot->Object().SetLocalPosition({});
        HideDesc();
    }
    virtual void ShowList(const std::vector<T>& items) {
        RefillSlotGrid(*scroll, slots, std::ssize(items), slotSize, [&](int i) { return CreateSlot(items[i]); });
    }
    virtual Ref<CommonSlot> CreateSlot(const T& item) = 0; // take the slot from the pool
    /// For CreateSlot: a slot with an owned item, which is selected when it is tapped.
    Ref<CommonSlot> TakeItemSlot(const T& item) {
        const auto slot = TakeCommonSlot();
        // ShowDesc runs before the selection changes, so an override can still find the previous
        // slot in currentSelectedSlot. Deselecting comes before selecting, so a second tap on the
        // same slot leaves it selected.
        slot->Init(item, CommonSlot::OnSlot(Bound(this, [this](Ref<CommonSlot> touched) {
                       ShowDesc(touched->m_Data_Item);
                       if (currentSelectedSlot) currentSelectedSlot->SetSelect(false);
                       currentSelectedSlot = touched;
                       touched->SetSelect(true);
                   })));
        return slot;
    }
    // Only opens the panel and ignores the item. An override fills in the details and calls this
    // to make them visible.
    virtual void ShowDesc(const T&) {
        descPanel->SetActive(true);
        PlaceList();
    }
    void HideDesc() {
        descPanel->SetActive(false);
        PlaceList();
        descPanelSlot->Init_TempSlot();
        // There is no selection yet when Init calls this, so nothing is deselected then.
        if (const auto chosen = std::exchange(currentSelectedSlot, nullptr)) chosen->SetSelect(false);
    }
    /// In portrait mode the details are below the list.
    void PlaceList() {
        const bool aside = descPanel->ActiveSelf() && !IsUpright();
        listPanel->SetLocalPosition(aside ? listPanelPosOnShowDesc : listPanelPosOnHideDesc);
    }
    void OnLateFrame() override { PlaceList(); } // the phone may be rotated
    virtual void Find() {
        listPanelPosOnShowDesc = {-25.5f, -3.445102f, -0.1f};
        listPanelPosOnHideDesc = {8.127284f, -3.445102f, -0.1f};
    }

    // The slots, the prefab and the selection have no names here because they are set at run time.
    void NameFields(Fields& f) override {
        f("listPanel", listPanel);
        f("descPanel", descPanel);
        f("listPanelPosOnShowDesc", listPanelPosOnShowDesc);
        f("listPanelPosOnHideDesc", listPanelPosOnHideDesc);
        f("scroll", scroll);
        f("descPanelSlotPos", descPanelSlotPos);
        f("nameText", nameText);
        f("descNameText", descNameText);
        f("confirmButton", confirmButton);
        f("closeDescButton", closeDescButton);
        f("closeButton", closeButton);
        f("slotSize", slotSize);
    }
    void OnDestroy() override { ReleaseSlots(slots); }
};
