#pragma once
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "ground/net/RequestGuard.h"

struct Protocol;
enum class E_COMMON_RESULT_TYPE : int;
enum class E_SOUND_PLAY_CONDITION : int;

/// What the bag's pages that improve items have in common: the shared list offers what fits and marks what was chosen,
/// and the window stays as it is while an answer is awaited.
class ImproveTab : public IItemUIState {
public:
    using Item = std::shared_ptr<UserItemData>;
    using Items = std::vector<Item>;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void HideUI() override;
    void OnInventoryInfoChanged() override { ShowList(true); }

protected:
    static constexpr int NoGearText = 923351, EnchantFirstText = 923352, NoCostumesText = 923353,
                         TooPlainToGrindText = 923369; // nothing fits

    virtual TabType Offered() const { return TabType::EQUIP; }
    virtual int EmptyListText() const { return NoGearText; }
    virtual bool Fits(const UserItemData& item) const = 0; // to be chosen now
    virtual void Choose(const Item& item) = 0;             // by a touch in the list
    virtual Items Chosen() const = 0;                      // marked in the list
    virtual void Reset() = 0;                              // to nothing chosen

    void ShowList(bool saveScrollPos);
    bool IsLocked() const { return itemUI && itemUI->isItemUILocked; }
    /// The window hears of every outcome with the lock released. What the answer changes goes in `toAccount`, with the
    /// items and the price that were sent.
    void Ask(const Protocol* command, const Record& payload, std::function<void(const Record&)> toAccount,
             std::function<void(const RequestGuard::Answer&)> toWindow);

    static bool CanPay(int price); // if not, gold is offered
    static void Notice(int text);  // for two seconds
    static void ShowOutcome(E_COMMON_RESULT_TYPE type, const Item& before, const Item& after, bool isSuccess = true,
                            bool isProtected = false);
    static void PlaySound(E_SOUND_PLAY_CONDITION sound);
    /// The own character cheers or despairs, unless it has something else to do. `after` runs in either case.
    static void PlayMotion(bool isSuccess, std::function<void()> after = {});
    static void ShowInHand(const Item& item); // the figure wields it as it is now, if it is worn there
    static Ref<CommonSlot> AddSlot(Ref<SceneObject> parent);

    Ref<ItemUI> itemUI;
    Ref<Item_Inventory_ListUI> listUI;

private:
    RequestGuard guard;
};
