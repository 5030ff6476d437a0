#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/slots/UserItemSlot.h"

class GameWorldCamInUI;
class Item_InventoryUI;
class Item_Inventory_ListUI;
class ItemUI;
class Kit2dUIToggleButtonGroup;
class UserItemData;
enum class TabType : int;
enum class SortType : int;

/// The window's pages, by their tabs.
enum class E_ITEM_UI_STATE : int { Main, Enchant, Upgrade, Grind, Dye, Compose, Count };

/// What a page is initialised with each time that it is entered.
struct Window_Item_UIState_Common : UICreateData {
    Ref<ItemUI> itemUI;
    Ref<Item_Inventory_ListUI> listUI; // which all pages share: each tells it anew what to list
};

/// A page of the bag's window. A feature plugs its own in with a template of the name that ItemUI.cpp lists for its
/// tab; until there is one, the tab doesn't show.
class IItemUIState : public OrvaneUIBase {
public:
    virtual void OnInventoryInfoChanged() {} // items came or went; at most once a frame
    void ShowUI() override { Object().SetActive(true); }
    void HideUI() override { Object().SetActive(false); }
};

/// The bag's window, beside the living character.
class ItemUI : public OrvaneUIWindow {
public:
    bool isItemUILocked = false; // a page awaits an answer: the player can neither close it nor turn the page
    int viewedTabTypeFlag = 0;   // the lists that have been looked at: their items are no longer new after closing
    void WhenReady(std::function<void()> action); // now, or once the close-up is over

    Ref<Item_InventoryUI> InventoryUI();
    Ref<Item_Inventory_ListUI> ListUI();
    Ref<IItemUIState> Page(E_ITEM_UI_STATE state); // made at first use; absent without a template
    void MoveToTab(E_ITEM_UI_STATE state);

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void OnWake() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

    /// How all pages list what is owned.
    struct Util {
        using Item = std::shared_ptr<UserItemData>;
        using Slots = std::vector<std::shared_ptr<ISlotShowableData>>;
        static Slots GetUserItemSlots(TabType tab, SortType sort, bool showSpecComparison,
                                      const std::function<bool(const UserItemData&)>& displayabilityChecker = {});
        static bool FilterByTab(const UserItemData& item, TabType tab);
        static int Sort(const UserItemData& a, const UserItemData& b, SortType sort); // below 0: a comes first
    };

private:
    void OnClickCloseButton();
    void OnChangeMenuToggle();
    void Enter(int index);
    void ShowBody();
    void ForgetNewMarks();

    Ref<Kit2dUIToggleButtonGroup> menuToggleButtonGroup;
    Ref<GameWorldCamInUI> gameWorldCam;
    Ref<SceneObject> uiBodyGO, pages, loadingBG;
    Ref<Item_Inventory_ListUI> listUITemplate, listUI;
    Ref<IItemUIState> made[static_cast<int>(E_ITEM_UI_STATE::Count)], curUIState;
    std::shared_ptr<Window_Item_UIState_Common> uiStateData;
    int nUIState = -1;
    E_ITEM_UI_STATE firstPage{};
    std::function<void()> OnUIStart;
    bool inventoryChanged = false;
};
