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

enum class E_LIST_HIDE_TYPE : int { HIDE, MASK }; // what becomes of a pet that can't be used: left out, or dimmed

/// What a page of the pets' window wants of the shared list.
struct Window_Pet_Inventory_List : UICreateData {
    using Pet = std::shared_ptr<UserPetData>;
    std::function<bool(const UserPetData&)> CheckDisplayable; // which pets it can use; without one, all
    std::function<void(const Pet&)> OnSelectItem;
    E_LIST_HIDE_TYPE m_eHideType = E_LIST_HIDE_TYPE::HIDE;
    std::function<void()> OnAfterInitSlots; // after each rebuild
};

/// The account's pets: first those that its characters wear, then the others, by element and in the chosen order. It
/// deals in pets, as its slots are pooled.
class Pet_Inventory_ListUI : public OrvaneUIBase {
public:
    using Pet = std::shared_ptr<UserPetData>;
    using Pets = std::vector<Pet>;
    enum class SORT_TYPE : int { GET, GRADE, LEVEL };

    /// With each page. A pet that was chosen on the last one is handed to the new one, or the player hears why not.
    void Init(const OpenRequest& createData, bool bInitLocalPos) override;
    /// Another wish of the same page. It stays where it was scrolled to.
    void Show(std::shared_ptr<Window_Pet_Inventory_List> wanted);
    void Refresh(bool keepScroll = true); // the same request, with the pets as they are now
    void UpdateWidgetInfo();              // the room for pets, and what follows from it

    const Pets& Shown() const { return shown; }
    void SelectPet(const Pet& pet, bool value); // only its mark; one that isn't shown is passed over
    Ref<CommonSlot> GetItem(const Pet& pet) const;
    /// Shows the tab of an element; what follows runs at once if it shows already.
    void GoToTab(AttributeType type, std::function<void()> afterWork);

    static Pets GetEquipPetList(); // of all characters, the playing one's first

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
    std::vector<std::shared_ptr<ISlotShowableData>> slots; // beside them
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
