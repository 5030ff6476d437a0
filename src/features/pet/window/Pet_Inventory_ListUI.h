#pragma once
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class CommonSlot;
class CustomTextMesh;
class ISlotShowableData;
class Kit2dSprite;
class Kit2dUIItem;
class OrvaneUIDropDownMenu;
class PetUI;
class SlotListUI;
class TimerTextWidget;
class UserPetData;
enum class AttributeType : int;
enum class LIST_TYPE : int;

enum class E_LIST_HIDE_TYPE : int { HIDE, MASK }; // whether unusable pets are left out or dimmed

/// What the shared list shows for a page of the pet window.
struct Window_Pet_Inventory_List : UICreateData {
    using Pet = std::shared_ptr<UserPetData>;
    std::function<bool(const UserPetData&)> CheckDisplayable; // which pets the page can use; if empty, all
    std::function<void(const Pet&)> OnSelectItem;
    E_LIST_HIDE_TYPE m_eHideType = E_LIST_HIDE_TYPE::HIDE;
    std::function<void()> OnAfterInitSlots; // called each time the list was rebuilt
};

/// The account's pets: first those equipped by its heroes, then the others, filtered by element and sorted. Its
/// functions use pets rather than slots, because the slots are pooled.
class Pet_Inventory_ListUI : public OrvaneUIBase {
public:
    using Pet = std::shared_ptr<UserPetData>;
    using Pets = std::vector<Pet>;
    enum class SORT_TYPE : int { GET, GRADE, LEVEL };

    /// Called by each page. Passes on the pet that was selected on the previous page, or tells the player why it can't
    /// be used.
    void Init(const OpenRequest& createData, bool bInitLocalPos) override;
    /// Shows different pets for the same page; keeps the scroll position.
    void Show(std::shared_ptr<Window_Pet_Inventory_List> wanted);
    void Refresh(bool keepScroll = true); // shows the account's current pets for the current request
    void UpdateWidgetInfo();              // updates the number of slots and everything that depends on it

    const Pets& Shown() const { return shown; }
    void SelectPet(const Pet& pet, bool value); // only changes the pet's mark; ignored if the pet isn't listed
    Ref<CommonSlot> GetItem(const Pet& pet) const;
    /// Selects the tab of an element, and then calls `afterWork`.
    void GoToTab(AttributeType type, std::function<void()> afterWork);

    static Pets GetEquipPetList(); // pets equipped by any hero, starting with those of the current hero

    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void ChangeTab(int index);
    void UpdateAdReward(bool isOpen);
    void HandOver();
    void Choose(const Pet& pet);
    Pets Wanted() const;
    std::shared_ptr<ISlotShowableData> SlotOf(const Pet& pet) const;

    Ref<PetUI> window;
    std::shared_ptr<Window_Pet_Inventory_List> request;
    Pets shown;
    std::vector<std::shared_ptr<ISlotShowableData>> slots; // same order as `shown`
    LIST_TYPE currentListViewType{};
    SORT_TYPE currentListSortType = SORT_TYPE::GET;

    Ref<SlotListUI> slotList;
    Ref<CustomTextMesh> petListOwnCount;
    Ref<Kit2dUIItem> addItemBtn, adRewardBtn, sellBulkBtn;
    Ref<Kit2dSprite> addItemSprite, adRewardSprite;
    Ref<TimerTextWidget> addItemTime, adRewardTime;
    Ref<SceneObject> addItemFree, maxItem;
    Ref<OrvaneUIDropDownMenu> sortDropDownMenu;
};
