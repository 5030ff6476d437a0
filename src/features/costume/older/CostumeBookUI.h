#pragma once
#include "features/costume/older/CostumeBookSlots.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class FittingModel;
class Kit2dUIToggleButtonGroup;

/// The older costume book: lists every costume by body part and grade, to try them on. Nothing is saved or sent to the
/// server.
class CostumeBookUI : public OrvaneUIWindow {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void RefreshSlotList(bool fromTop);
    void OnClickListSlot(const ItemGameData& item);
    void OnClickItemSetBtn(const ItemGameData& item);
    void OnClickReset();

    void Wear(const ItemGameData& item);
    void TakeOff(const ItemGameData& item);
    void ResetEquipSlot(); // back to the hero's own look
    void ModelRefresh();
    Ref<CostumeBookEquipSlot> SlotOf(const ItemGameData& item) const; // null if the item isn't a costume
    bool IsWorn(const ItemGameData& item) const;

    Ref<Kit2dUIToggleButtonGroup> menuToggle, slotMenuToggle; // body parts and grades
    Ref<WrapContent> slotScroll;
    IWrapContentHelper<CostumeBookListSlot, CostumeBookEntry> helper;
    std::vector<Ref<CostumeBookEquipSlot>> equipSlot; // in the order of CostumePart
    Ref<FittingModel> modelHolder;
    Ref<Kit2dUIItem> resetBtn;
    std::vector<const ItemGameData*> costumeBookDataList;
    const ItemGameData* curItem = nullptr; // the costume tapped last; null after a second tap on it
};
