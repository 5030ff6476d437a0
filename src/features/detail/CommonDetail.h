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

/// The panel with the details of an item, a pet, a piece of furniture or a look. All windows share this panel: each
/// window chooses the buttons, and is called when one of them is tapped. The panel itself does nothing.
///     CommonDetailViewSetting setting;
///     setting.SetPosition(storageGO->Position());
///     setting.AddButton(false, setting.Text, true, cText::GetText(260337), Action::Store);
///     const auto panel = CommonDetail::Instance();
///     panel->Show(item, setting, Bound(this, [this](const CommonDetailEvent& e) {
///         if (e.IsButton(Action::Store)) Store();
///     }));
/// The window must call Hide() when it closes, but not between two calls of Show().
class CommonDetail : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    using Pet = std::shared_ptr<UserPetData>;
    using Furniture = std::shared_ptr<FurnitureInvenData>;
    using Setting = CommonDetailViewSetting;
    enum class DETAIL : int { EQUIP, ETC, COSTUME, PET, FURNITURE, SKIN };
    enum class ITEM_TAB : int { INFO, PUZZLE, SET };
    enum class PET_TAB : int { INFO, WEAPON, ATTR, COMBO, SET };

    /// Created on first use; null if its asset bundle is missing.
    static Ref<CommonDetail> Instance();

    void Show(Item item, const Setting& setting, CommonDetailHandler handler);
    void Show(Pet pet, const Setting& setting, CommonDetailHandler handler);
    void Show(Furniture furniture, const Setting& setting, CommonDetailHandler handler);
    void Show(const ItemGameData* costume, const Setting& setting, CommonDetailHandler handler,
              const CostumePreviewSetting& preview);
    void Hide(); // doesn't call the handler
    bool IsShowing() const;

    /// The button whose AddButton() or AddLock() returned `index`.
    CommonDetailButtonHandle GetButtonHandle(int index) const;
    /// Shows the item's first tab; also used after the item has changed.
    void SetUIToggleButtonGroup();
    void RefreshSocket(); // after a socket piece was added or removed
    /// Lets a page of the panel send an event to the window that shows the panel.
    void Tell(const CommonDetailEvent& event);
    // Report the player's choices in the preview to the window that shows the panel.
    void EquipSkinEventHandler(int16_t appearId, uint8_t itemType);
    void UnequipSkinEventHandler(int16_t appearId, uint8_t itemType);

    Ref<CommonSlot> m_CommonSlot();
    DETAIL detailState = DETAIL::EQUIP;
    float lineWidth = 1, lineHeight = 3; // spacing of the facts, in world units

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    void Init(Ref<SceneObject> uiRoot);

    /// A row of tabs, each with its page.
    struct Tabs {
        Ref<Kit2dUIToggleButtonGroup> group;
        std::vector<Ref<DetailPage>> pages;
        void NameFields(Fields& f);
    };
    void Show(DETAIL state, DetailSubject what, const Setting& setting, CommonDetailHandler handler);

    // Buttons and position (CommonDetailButtons.cpp).
    void ApplyViewSetting(const CommonDetailHandler& handler);
    void StandBeforeTopWindow();
    void OnChangeTopPositionZ();
    // returns the panel's scale in portrait, and moves its position `at` accordingly
    float GrowOutwards(Vector3& at) const;

    // Header.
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

    // Tabs and their pages (CommonDetailTabs.cpp).
    void SetDetail();
    void ShowPetTabs();
    void OpenFirst(size_t group);
    void ShowPage(size_t group, int page);
    void OnChange(size_t group);

    DetailSubject shown;
    Setting lastViewSetting;
    Ref<GrowsUpright> grownWindow; // enlarges the top window in portrait; null if that window always has the same size
    float windowScale = 1;
    CommonDetailHandler eventHandler;
    int openTab = 0; // an ITEM_TAB or a PET_TAB

    Ref<SceneObject> root, maskObject, iconGO, unusedButtonRoot, setTabNewIcon;
    Ref<Kit2dUIItem> closeButton;
    Ref<CommonSlot> icon;
    Ref<CustomTextMesh> m_textName;
    Ref<Kit2dSprite> m_spriteName_JobIcon;
    Ref<SceneObject> petInfoRoot; // parent of the fields in the next two lines
    Ref<CommonTextLayout> m_textPetInfoLine, m_textPetInfoLineWeapon, m_textPetInfoAdditional;
    Ref<Kit2dSprite> m_spriteInfo_Attribute, m_spriteInfo_Type, m_spriteInfo_WeaponType, m_spriteInfo_WeaponType_1;
    std::vector<Ref<CommonDetail_InfoData>> InfoDataArr;

    std::vector<Ref<SceneObject>> details;  // of items, pets and furniture
    std::vector<Tabs> uiToggleButtonGroups; // for equipment, other items, costumes and pets
    Ref<Furniture_Detail_Info> furnitureDetailInfo;
    Ref<DetailPage> costumePreviewUI; // the preview of a look; it replaces everything else in the panel
    Ref<CommonDetail_Item> item;      // buttons for other uses of the item

    Ref<SceneObject> leftAnchor, rightAnchor; // button rows
    Ref<CommonButton> bigButton, smallButton;
    Ref<TokenPriceButton> priceButton;
    std::vector<Ref<CommonButton>> bigButtonList, smallButtonList; // reused, never shrink
    std::vector<Ref<TokenPriceButton>> priceButtonList;
    std::vector<CommonDetailButtonHandle> userCustomButtonList;
};
