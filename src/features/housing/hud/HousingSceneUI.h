#pragma once
#include "engine/SceneObject.h"
#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseResizing.h"
#include "game/hud/IBFUI.h"

class CustomTextMesh;
class HousingSceneUIMiniInfo;
class Kit2dSprite;
class Kit2dUIItem;
enum class MovementStates : int;

/// The HUD of a house: its owner and likes, menus for changing the player's own house, its upgrade, and information
/// about tapped furniture and pets.
class HousingSceneUI : public Component, public IBFUI {
public:
    static Ref<HousingSceneUI> OfField(); // null while there is no HUD

    enum class HousingMode : int { PetPlacing, FurniturePlacing, FurnitureEdit };
    HousingMode housingMode = HousingMode::PetPlacing; // the editing mode that was opened last

    void Init(bool isMyHouse); // call each time the hero enters
    void Clear();              // call when the hero has left
    /// Whether tapping furniture or a pet shows information. Turned off while an editing window is open.
    void SetActiveMiniInfo(bool value);
    void RefreshSizeChangePanelInfo() { curPlayerFloor = -1; } // call when a floor's size has changed
    void Hide() { SetShown(false); }
    void Show() { SetShown(true); }

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;
    void BeforeDestroy() override { Clear(); }

private:
    void SetShown(bool shown);
    void RefreshPanel();
    void OnEditingModeButtonClicked();
    void OnFurniturePlacingButtonClicked();
    void OnFurnitureEditModeClicked();
    void OnSellButtonClicked();
    void OpenHouseExpansionUI();
    void OpenHousingDescUI();
    void OnSettingButtonClicked();
    void OnFurnitureGetButton();
    void OnBeutyShopButtonClicked();
    void OnGachaButtonClicked();
    void OnCashShopButtonClicked();
    void OnHouseUpgradeButtonClicked();
    void GiveGood();
    void HelpHousing();
    void OnUIToggleButtonClicked();
    void ShowDisplay(bool on);
    void ExpandHouse() { ChangeSize(HouseResizing::Change::Widen); }
    void ContractHouse() { ChangeSize(HouseResizing::Change::Narrow); }
    void ChangeSize(HouseResizing::Change change);

    void ShowUpgradeState();
    void OnUpgradeTimeChanged(int left);
    void FinishHouseUpgrade();

    void OnNodeTouchDown(FObject& node);
    void OnNodeTouchRelease(FObject& node);
    void OnMiniInfoHide();
    void CheckStopSocialMotion(MovementStates state);

    Ref<SceneObject> goodPanelRoot, menuRoot, ownMenu, timerRoot, finishIcon, sizePanel;
    Ref<Kit2dSprite> decoGrade, goodIcon, uiToggleButtonImage;
    Ref<CustomTextMesh> ownerName, houseGoodPoint, timer;
    Ref<Kit2dUIItem> expansionButton, contractionButton;
    Ref<HousingSceneUIMiniInfo> miniInfo;

    Ref<GameScene_House> scene;
    bool isUIOn = true;
    int curPlayerFloor = -1; // the floor whose size buttons are shown; -1: must be updated
    Ref<FObject> touchStartNode, nowInfoShowingNode;
    RequestGuard guard;
};
