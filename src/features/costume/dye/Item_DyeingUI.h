#pragma once
#include "features/items/bag/ItemUI.h"
#include "user/account/CostumeBookService.h"

class Item_Dyeing_InfoUI;
struct ItemGameData;

/// The bag's dyeing page: a dye from the list colours a costume that is worn, or the look of the costume book that
/// shows in its place.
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
    void Reset(); // to nothing chosen, with the character as it looks now
    Routine RequestCostumeBookList();

    void ChooseDye(const Item& dye);
    void ChooseCostume(const Item& costume);
    void ChooseBookCostume(const ItemGameData& costume);
    void ClearDye();
    void ClearCostume();
    void UpdateCharacterColor();

    int CurrentColor() const; // of the chosen costume
    void AskToDye();
    void SendUseDyeingItemReq();

    Ref<Item_Dyeing_InfoUI> infoUI;
    Ref<ItemUI> itemUI;
    Ref<Item_Inventory_ListUI> listUI;
    Item selectedDye, selectedCostume;
    const ItemGameData* selectedBookCostume = nullptr; // never together with a worn one
    CostumeBookService costumeBookService;
    RequestGuard guard;
    bool dataReady = false; // the account knows its registered looks
};
