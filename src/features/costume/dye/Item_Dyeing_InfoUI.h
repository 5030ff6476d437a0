#pragma once
#include "engine/Component.h"
#include "engine/Routine.h"
#include "features/looks/CostumeCatalogue.h"

#include <functional>
#include <memory>

class CommonButton;
class CommonSlot;
class FittingModel;
class ISlotShowableData;
class UserItemData;

/// The panel next to the list on the bag's dyeing page: the equipped costumes, the selected dye, and a figure that
/// previews the colour. It only reports taps; the page decides what to mark and show.
class Item_Dyeing_InfoUI : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    std::function<void(const Item&)> ClickCostume;
    std::function<void(const ItemGameData&)> ClickBookCostume; // a look from the costume book
    std::function<void()> ClickDye, ClickCancel;

    static bool CheckEnchantable(const UserItemData& item); // whether the item is a dye with a fixed colour

    void RecreateCharacter(); // builds the figure again, with the hero's current look
    void InitInventory();     // shows the worn costumes and those from the book

    void Deselect();
    void SelectCostume(const UserItemData& costume);
    void SelectBookCostume(const ItemGameData& costume);
    void SetDye(const Item& dyeItem); // null: no dye

    /// Previews the dye on one part of the figure; the other parts keep their colours. Without a dye, all parts have
    /// their own colours.
    void SetPartsColor(const ItemGameData* dyeItem, ItemBaseType pos, bool isBookCostume);

    void ShowUI();
    void HideUI() { Object().SetActive(false); }
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    Ref<CommonSlot> SlotOf(ItemBaseType type, bool isBookCostume) const;
    void ShowCostume(const Ref<CommonSlot>& slot, std::shared_ptr<ISlotShowableData> costume, bool canDye,
                     std::function<void()> choose);
    void Mark(const Ref<CommonSlot>& chosen);
    Routine ShowMessage();

    std::vector<Ref<SceneObject>> wornPlaces, bookPlaces; // in the order of CostumePart
    std::vector<Ref<CommonSlot>> wornSlots, bookSlots;
    Ref<SceneObject> message, dyeingMatPos, custumeSkinRoot;
    Ref<CommonSlot> dyeingMaterialSlot;
    Ref<CommonButton> m_btnDyeing, m_btnCancel;
    Ref<FittingModel> characterHolder;
    CostumeCatalogue catalogue;
    Routine notice;
};
