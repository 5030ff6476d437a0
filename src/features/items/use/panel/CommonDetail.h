#pragma once
#include "features/costume/book/CostumeDetailViews.h"
#include "features/items/use/panel/CommonDetailButtonHandle.h"
#include "features/items/use/panel/CommonDetailEvent.h"
#include "features/items/use/panel/CommonDetailViewSetting.h"

class CommonDetail_InfoData;
class CommonDetail_Item;
class CommonSlot;
class CommonTextLayout;
class CustomTextMesh;
class Furniture_Detail_Info;
class FurnitureInvenData;
class GrowsUpright;
class Item_Detail_Equipment_Equip;
class Item_Detail_Equipment_Puzzle;
class Item_Detail_Equipment_Set;
class Item_Detail_Normal_Info;
class Item_Detail_PuzzleEnchant;
class Kit2dSprite;
class Kit2dUIItem;
class Kit2dUIToggleButtonGroup;
class Pet_Detail_Attribute;
class Pet_Detail_Combo;
class Pet_Detail_EquipWeapon;
class Pet_Detail_Info;
class Pet_Detail_Set;
class UserPetData;
struct Tier;

/// The panel with the details of an item, a pet, a piece of furniture or a look. All windows share this one: they say
/// which buttons it has, and hear which was touched. It does nothing by itself.
///     CommonDetailViewSetting setting;
///     setting.SetPosition(storageGO->Position());
///     setting.AddButton(false, setting.Text, true, cText::GetText(260337), Action::Store);
///     const auto panel = CommonDetail::Instance();
///     panel->Show(item, setting, Bound(this, [this](const CommonDetailEvent& e) {
///         if (e.IsButton(Action::Store)) Store();
///     }));
/// Its window hides it when it closes. Showing another thing, or the same again, needs no hiding first.
class CommonDetail : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    using Pet = std::shared_ptr<UserPetData>;
    using Furniture = std::shared_ptr<FurnitureInvenData>;
    using Setting = CommonDetailViewSetting;
    enum class DETAIL : int { EQUIP, ETC, COSTUME, PET, FURNITURE, SKIN };
    enum class ITEM_TAB : int { INFO, PUZZLE, SET };
    enum class PET_TAB : int { INFO, WEAPON, ATTR, COMBO, SET };

    /// Made on first use; absent if its bundle isn't there.
    static Ref<CommonDetail> Instance();

    void Show(Item item, const Setting& setting, CommonDetailHandler handler);
    void Show(Pet pet, const Setting& setting, CommonDetailHandler handler);
    void Show(Furniture furniture, const Setting& setting, CommonDetailHandler handler);
    void Show(const ItemGameData* costume, const Setting& setting, CommonDetailHandler handler,
              const CostumePreviewUI::ViewSetting& preview);
    void Hide(); // tells nobody
    bool IsShowing() const;

    /// A button of this showing, by the index that adding it gave.
    CommonDetailButtonHandle GetButtonHandle(int index) const;
    /// Shows the item's first tab anew, after a change of the item.
    void SetUIToggleButtonGroup();
    void RefreshSocket(); // after a piece came or went
    // What the preview's choices become: events for the panel's window.
    void EquipSkinEventHandler(int16_t appearId, uint8_t itemType);
    void UnequipSkinEventHandler(int16_t appearId, uint8_t itemType);

    Ref<CommonSlot> m_CommonSlot();
    DETAIL detailState = DETAIL::EQUIP;
    float lineWidth = 1, lineHeight = 3; // of the grid of facts, in world units

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    void Init(Ref<SceneObject> uiRoot);

    /// A row of tabs with a page each.
    struct Tabs {
        Ref<Kit2dUIToggleButtonGroup> group;
        std::vector<Ref<SceneObject>> pages;
        void NameFields(Fields& f);
    };
    /// All that one showing shows.
    struct Shown {
        Item charItem;
        Pet userPet;
        Furniture furniture;
        const ItemGameData* costume = nullptr;
        CostumePreviewUI::ViewSetting cpViewSetting;
    };
    void Show(DETAIL state, Shown what, const Setting& setting, CommonDetailHandler handler);

    // Its buttons and place (CommonDetailButtons.cpp).
    void ApplyViewSetting(const CommonDetailHandler& handler);
    void StandBeforeTopWindow();
    void OnChangeTopPositionZ();
    float GrowOutwards(Vector3& at) const; // gives the scale

    // Its header.
    void SetDisplay();
    std::string NameOf(const std::string& name, const Tier* tier) const;
    std::string PetName() const;
    bool ShowsGradeMark() const;
    void Tell(const CommonDetailEvent& event);
    void Close();

    // The facts below the name (CommonDetailInfo.cpp).
    struct Fact;
    void SetInfoData();
    void ShowFacts(const std::vector<Fact>& facts);
    std::vector<Fact> EquipFacts() const;
    std::vector<Fact> EtcFacts() const;
    std::vector<Fact> CostumeFacts() const;
    std::vector<Fact> FurnitureFacts() const;
    void SetInfoDataPet();
    void ShowPetInfo(bool on);

    // The tabs and their pages (CommonDetailTabs.cpp).
    void SetDetail();
    void ShowTabs(size_t index);
    void ShowPage(size_t tabs, int page);
    void ShowPetTabs();
    void OnChange(size_t tabs);
    void OnChangeItemTab(ITEM_TAB tab);
    void OnChangePetTab(PET_TAB tab);
    bool MayOpenPetWeapon() const;
    void ShowItemInfo();

    Shown shown;
    Setting lastViewSetting;
    Ref<GrowsUpright> grownWindow; // of the top window; absent if it keeps its size
    float windowScale = 1;
    CommonDetailHandler eventHandler;
    ITEM_TAB itemTabState = ITEM_TAB::INFO;
    PET_TAB petTabState = PET_TAB::INFO;

    Ref<SceneObject> root, maskObject, iconGO, unusedButtonRoot, setTabNewIcon;
    Ref<Kit2dUIItem> closeButton;
    Ref<CommonSlot> icon;
    Ref<CustomTextMesh> m_textName;
    Ref<Kit2dSprite> m_spriteName_JobIcon;
    Ref<SceneObject> petInfoRoot; // of the next two rows
    Ref<CommonTextLayout> m_textPetInfoLine, m_textPetInfoLineWeapon, m_textPetInfoAdditional;
    Ref<Kit2dSprite> m_spriteInfo_Attribute, m_spriteInfo_Type, m_spriteInfo_WeaponType, m_spriteInfo_WeaponType_1;
    std::vector<Ref<CommonDetail_InfoData>> InfoDataArr;

    std::vector<Ref<SceneObject>> details;  // of items, pets and furniture
    std::vector<Tabs> uiToggleButtonGroups; // of equipment, other items, costumes and pets
    Ref<Item_Detail_Equipment_Equip> itemDetailEquip;
    Ref<Item_Detail_Equipment_Puzzle> itemDetailPuzzle;
    Ref<Item_Detail_PuzzleEnchant> itemDetailPuzzleEnchant;
    Ref<Item_Detail_Equipment_Set> itemDetailSet;
    Ref<Item_Detail_Normal_Info> itemDetailNormalInfo;
    Ref<Item_Detail_Costume_Info> itemDetailCostumeInfo;
    Ref<Item_Detail_Costume_Set> itemDetailCostumeSet;
    Ref<Pet_Detail_Info> petDetailInfo;
    Ref<Pet_Detail_EquipWeapon> petDetailEquipWeapon;
    Ref<Pet_Detail_Attribute> petDetailAttribute;
    Ref<Pet_Detail_Combo> petDetailCombo;
    Ref<Pet_Detail_Set> petDetailSet;
    Ref<Furniture_Detail_Info> furnitureDetailInfo;
    Ref<CostumePreviewUI> costumePreviewUI;
    Ref<CommonDetail_Item> item; // what else the item is good for

    Ref<SceneObject> leftAnchor, rightAnchor; // rows
    Ref<CommonButton> bigButton, smallButton;
    Ref<TokenPriceButton> priceButton;
    std::vector<Ref<CommonButton>> bigButtonList, smallButtonList; // they only grow
    std::vector<Ref<TokenPriceButton>> priceButtonList;
    std::vector<CommonDetailButtonHandle> userCustomButtonList;
};
