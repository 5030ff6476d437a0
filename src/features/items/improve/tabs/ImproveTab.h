#pragma once
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "ground/net/RequestGuard.h"

struct Protocol;
enum class E_COMMON_RESULT_TYPE : int;
enum class E_SOUND_PLAY_CONDITION : int;

/// Base class for the bag's pages that improve items: the shared list offers the items that fit and marks the selected
/// ones, and the window is locked while it waits for a reply.
class ImproveTab : public IItemUIState {
public:
    using Item = std::shared_ptr<UserItemData>;
    using Items = std::vector<Item>;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void HideUI() override;
    void OnInventoryInfoChanged() override { ShowList(true); }

protected:
    static constexpr int NoGearText = 923351, EnchantFirstText = 923352, NoCostumesText = 923353,
                         TooPlainToGrindText = 923369; // texts that pages show if their list is empty

    virtual TabType Offered() const { return TabType::EQUIP; }
    virtual int EmptyListText() const { return NoGearText; }
    virtual bool Fits(const UserItemData& item) const = 0; // whether the item can be selected now
    virtual void Choose(const Item& item) = 0;             // called when the player taps the item in the list
    virtual Items Chosen() const = 0;                      // the items to mark in the list
    virtual void Reset() = 0;                              // clears the selection

    void ShowList(bool saveScrollPos);
    bool IsLocked() const { return itemUI && itemUI->isItemUILocked; }
    /// Locks the window until the reply arrives; `toWindow` is called for every result, unless the page was left.
    /// `toAccount` must update the account, and should capture the items and the price that were sent.
    void Ask(const Protocol* command, const Record& payload, std::function<void(const Record&)> toAccount,
             std::function<void(const RequestGuard::Answer&)> toWindow);

    static bool CanPay(int price); // if not, offers to buy gold
    static void Notice(int text);  // shown for two seconds
    static void ShowOutcome(E_COMMON_RESULT_TYPE type, const Item& before, const Item& after, bool isSuccess = true,
                            bool isProtected = false);
    static void PlaySound(E_SOUND_PLAY_CONDITION sound);
    /// The hero celebrates or despairs, unless busy. `after` is called in either case.
    static void PlayMotion(bool isSuccess, std::function<void()> after = {});
    static void ShowInHand(const Item& item); // updates the hero's figure if the item is equipped
    static Ref<CommonSlot> AddSlot(Ref<SceneObject> parent);

    Ref<ItemUI> itemUI;
    Ref<Item_Inventory_ListUI> listUI;

private:
    RequestGuard guard;
};
