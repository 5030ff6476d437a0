#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/slots/CommonSlot.h"

class CommonButton;
class CustomArea;
class CustomUIProgressBar;
class GameScene_House;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;
class SkinListSlot;
struct BGSkinInvenData;
struct FurniData;
struct HouseSkinInvenData;

/// Describes the current house: its deco points and its furniture. The owner can also change its appearance.
class HouseDescUI : public OrvaneUIWindow {
public:
    // Meant for guides, but unused: they find parts by name.
    Ref<CustomArea> tabMenuHighlight, contentsInfoHighlight, contentsSkinHighlight, furnitureListHighlight,
        petListHighlight;
    Ref<CustomArea> skinTabMenuHighlight, skinListHighlight, applyHighlight;

    void NameFields(Fields& f) override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest&) override;
    bool OnClickBackBtn() override; // if the panel in front of the window is open, closes only that panel
    void OnDestroy() override;

private:
    using Slots = std::vector<Ref<CommonSlot>>;
    void ShowTab(int index);

    // The house (HouseDescUI.cpp).

    void ShowContentsInfo();
    void OpenDecoDescShower();
    void CloseDecoDescShower() { decoDescRoot->SetActive(false); }
    Ref<CustomTextMesh> ownerName, decoPoint, decoDescPoint, decoEffectDesc, houseLevel, placedFurnitureCount,
        placedPetCount, floorPetExp;
    Ref<CustomTextMesh> houseSkinName, houseSkinDesc, backgroundSkinName, backgroundSkinDesc;
    Ref<Kit2dSprite> likePointIcon, decoIcon;
    Ref<SceneObject> houseSkinSlotPos, backgroundSlotPos;
    Ref<CommonSlot> houseSkinSlot, backgroundSkinSlot;
    Ref<CustomUIProgressBar> decoGuage, decoDescGauge;
    Ref<SceneObject> decoDescRoot;
    Ref<CustomTextMesh> beforeOptions, afterOptions;

    // Floors (HouseDescFloors.cpp).

    void ShowContentsFloor();
    void SelectFloor(int floor);
    void ShowFurniture(const FurniData* furniture); // null hides it
    void HideFurniture() { ShowFurniture(nullptr); }
    std::vector<Ref<CommonButton>> floorButtons;
    Ref<Kit2dUIScrollableArea> furnitureScrollArea, petScrollArea;
    Ref<SceneObject> furnitureEmptyNotice, petEmptyNotice, furnitureDescRoot, furnitureSlotPos;
    Ref<CustomTextMesh> furnitureName, furnitureType, furnitureDecoPoint;
    Ref<CommonSlot> furnitureSlot;
    Slots showingFurnitureSlotList, showingPetSlotList;

    // Skins and backgrounds (HouseDescSkins.cpp).

    void ShowContentsSkin();
    void OnSkinContentsTabClicked();
    void SetSkinInfo(const std::vector<HouseSkinInvenData>& skins, const std::vector<BGSkinInvenData>& backgrounds);
    void SelectItem(std::shared_ptr<SkinListSlot> item);
    void OnApplyButtonClicked();
    Ref<Kit2dUIToggleButtonGroup> skinTab;
    Ref<Kit2dUIScrollableArea> skinScroll;
    Ref<SceneObject> skinSlotPos;
    Ref<CustomTextMesh> selectedSkinName, selectedSkinState, selectedSkinDesc;
    Ref<CommonButton> applyButton;
    Ref<CommonSlot> profileSlot;
    Slots showingSkinSlotList;
    std::shared_ptr<SkinListSlot> curSelectedItem;
    RequestGuard guard;

    Ref<Kit2dUIToggleButtonGroup> sideTab;
    std::vector<Ref<SceneObject>> contents; // one page per tab
    Ref<GameScene_House> house;
};
