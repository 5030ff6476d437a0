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

/// The window's pages, in the order of their tabs.
enum class E_ITEM_UI_STATE : int { Main, Enchant, Upgrade, Grind, Dye, Compose, Count };

/// Passed to a page each time the player opens it.
struct Window_Item_UIState_Common : UICreateData {
    Ref<ItemUI> itemUI;
    Ref<Item_Inventory_ListUI> listUI; // shared by all pages, so each page must set what the list shows
};

/// A page of the bag window. A new one needs a value of E_ITEM_UI_STATE, the name of its template in `PageTemplates`
/// (ItemUI.cpp), and a tab in ItemUI.json. Without the template, the tab is hidden.
class IItemUIState : public OrvaneUIBase {
public:
    virtual void OnInventoryInfoChanged() {} // called when items were added or removed; at most once per frame
    void ShowUI() override { Object().SetActive(true); }
    void HideUI() override { Object().SetActive(false); }
};

/// The bag window, next to the hero in the field.
class ItemUI : public OrvaneUIWindow {
public:
    bool isItemUILocked = false; // while a page waits for a reply, the player can't close the window or change the page
    int viewedTabTypeFlag = 0;   // tabs that the player has viewed: closing removes the "new" marks of their items
    void WhenReady(std::function<void()> action); // runs the action now, or after the camera's close-up

    Ref<Item_InventoryUI> InventoryUI();
    Ref<Item_Inventory_ListUI> ListUI();
    Ref<IItemUIState> Page(E_ITEM_UI_STATE state); // created on first use; null without a template
    void MoveToTab(E_ITEM_UI_STATE state);

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void OnWake() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

    /// How all pages select and sort the player's items.
    struct Util {
        using Item = std::shared_ptr<UserItemData>;
        using Slots = std::vector<std::shared_ptr<ISlotShowableData>>;
        static Slots GetUserItemSlots(TabType tab, SortType sort, bool showSpecComparison,
                                      const std::function<bool(const UserItemData&)>& displayabilityChecker = {});
        static bool FilterByTab(const UserItemData& item, TabType tab);
        static int Sort(const UserItemData& a, const UserItemData& b, SortType sort); // negative: a comes first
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
