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

/// What the dyeing page of the bag shows beside its list: the costumes that are worn, the chosen dye, and a figure that
/// tries the colour on. It reports the player's choices; the page answers with what to mark and show.
class Item_Dyeing_InfoUI : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    std::function<void(const Item&)> ClickCostume;
    std::function<void(const ItemGameData&)> ClickBookCostume; // a look of the costume book
    std::function<void()> ClickDye, ClickCancel;

    static bool CheckEnchantable(const UserItemData& item); // a dye of one colour

    void RecreateCharacter(); // as the character looks now
    void InitInventory();     // the costumes that it wears now

    void Deselect();
    void SelectCostume(const UserItemData& costume);
    void SelectBookCostume(const ItemGameData& costume);
    void SetDye(const Item& dyeItem); // null: none

    /// The figure's own colours, but for that part, which takes the dye's; without a dye its own everywhere.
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
