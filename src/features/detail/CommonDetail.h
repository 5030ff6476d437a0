#pragma once
#include "features/detail/CommonDetailButtonHandle.h"
#include "features/detail/CommonDetailEvent.h"
#include "features/detail/DetailPage.h"

class CommonButton;
class CommonDetail_InfoData;
class CommonDetail_Item;
class CommonSlot;
class CommonTextLayout;
class CustomTextMesh;
class Furniture_Detail_Info;
class GrowsUpright;
class Kit2dSprite;
class Kit2dUIItem;
class Kit2dUIToggleButtonGroup;
class TokenPriceButton;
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
              const CostumePreviewSetting& preview);
    void Hide(); // tells nobody
    bool IsShowing() const;

    /// A button of this showing, by the index that adding it gave.
    CommonDetailButtonHandle GetButtonHandle(int index) const;
    /// Shows the item's first tab anew, after a change of the item.
    void SetUIToggleButtonGroup();
    void RefreshSocket(); // after a piece came or went
    /// What one of its pages asks of the panel's window.
    void Tell(const CommonDetailEvent& event);
    // What the preview's choices become: events for that window.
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
        std::vector<Ref<DetailPage>> pages;
        void NameFields(Fields& f);
    };
    void Show(DETAIL state, DetailSubject what, const Setting& setting, CommonDetailHandler handler);

    // Its buttons and place (CommonDetailButtons.cpp).
    void ApplyViewSetting(const CommonDetailHandler& handler);
    void StandBeforeTopWindow();
    void OnChangeTopPositionZ();
    float GrowOutwards(Vector3& at) const; // gives the scale

    // Its header.
    void SetDisplay();
    void ShowIcon();
    std::string NameOf(const std::string& name, const Tier* tier) const;
    std::string PetName() const;
    bool ShowsGradeMark() const;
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
    void ShowPetTabs();
    void OpenFirst(size_t group);
    void ShowPage(size_t group, int page);
    void OnChange(size_t group);

    DetailSubject shown;
    Setting lastViewSetting;
    Ref<GrowsUpright> grownWindow; // of the top window; absent if it keeps its size
    float windowScale = 1;
    CommonDetailHandler eventHandler;
    int openTab = 0; // an ITEM_TAB or a PET_TAB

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
    Ref<Furniture_Detail_Info> furnitureDetailInfo;
    Ref<DetailPage> costumePreviewUI; // in place of all else
    Ref<CommonDetail_Item> item; // what else the item is good for

    Ref<SceneObject> leftAnchor, rightAnchor; // rows
    Ref<CommonButton> bigButton, smallButton;
    Ref<TokenPriceButton> priceButton;
    std::vector<Ref<CommonButton>> bigButtonList, smallButtonList; // they only grow
    std::vector<Ref<TokenPriceButton>> priceButtonList;
    std::vector<CommonDetailButtonHandle> userCustomButtonList;
};
