#pragma once
#include "features/items/bag/storage/StorageLists.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/slots/CommonSlot.h"

class CustomTextMesh;
class OrvaneUIDropDownMenu;
class PriceButton;
class SlotListUI;

/// One half of the window: either the storage, or the things that could be stored.
class StoragePane : public Component {
public:
    Ref<SlotListUI> list;
    Ref<CustomTextMesh> count;
    Ref<OrvaneUIDropDownMenu> sorting;
    std::function<void(bool isNewTab)> onArrange; // called when the tab or sort order changes
    std::function<void(const StorageData&)> onTouch;

    void Open(const std::vector<int>& tabNames); // selects the first tab and sort order
    int Tab() const { return tab; }
    int Order() const { return order; }
    void Show(const std::vector<StorageData>& entries, int size, bool keepPlace);
    void Select(const StorageData& entry, bool value);

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    using Slot = CommonSlot::Showable;
    std::vector<std::pair<Slot, StorageData>> shown;
    int tab = 0, order = 0;
};

/// The account's storage next to the player's own things. Tapping a thing shows its details over the other half, with a
/// button to move it there.
class StorageUI : public OrvaneUIWindow {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetDisplay();
    void Close() override;
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void ShowStorage(bool keepPlace);
    void ShowInventory(bool keepPlace);
    void Touch(StoragePane& pane, const StorageData& entry);
    void HideDetails();
    void Move(const StoragePane& from, const StorageData& entry);
    bool MayStore(const StorageData& owned);
    void OnStorageExpand();
    void OfferRoom();
    void AskToExpand(int question, int price);

    Ref<StoragePane> storage, inventory, touchedPane;
    Ref<PriceButton> expandButton;
    std::optional<StorageData> touched; // the thing whose details are shown
};
