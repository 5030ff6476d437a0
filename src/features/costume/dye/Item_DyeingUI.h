#pragma once
#include "features/items/bag/ItemUI.h"
#include "user/account/CostumeBookService.h"

class Item_Dyeing_InfoUI;
struct ItemGameData;

/// The bag's dyeing page: applies a dye from the list to an equipped costume, or to the costume book's look that hides
/// it.
class Item_DyeingUI : public IItemUIState {
public:
    using Item = std::shared_ptr<UserItemData>;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnInventoryInfoChanged() override { ShowList(true); }
    void OnWake() override;
    void NameFields(Fields& f) override;

    static bool CheckIfItIsDye(const UserItemData& item);

private:
    void ShowList(bool saveScrollPos);
    void Reset(); // clears the selection and resets the figure
    Routine RequestCostumeBookList();

    void ChooseDye(const Item& dye);
    void ChooseCostume(const Item& costume);
    void ChooseBookCostume(const ItemGameData& costume);
    void ClearDye();
    void ClearCostume();
    void UpdateCharacterColor();

    int CurrentColor() const; // of the selected costume
    void AskToDye();
    void SendUseDyeingItemReq();

    Ref<Item_Dyeing_InfoUI> infoUI;
    Ref<ItemUI> itemUI;
    Ref<Item_Inventory_ListUI> listUI;
    Item selectedDye, selectedCostume;
    const ItemGameData* selectedBookCostume = nullptr; // null if an equipped costume is selected
    CostumeBookService costumeBookService;
    RequestGuard guard;
    bool dataReady = false; // whether the registered looks have loaded
};
