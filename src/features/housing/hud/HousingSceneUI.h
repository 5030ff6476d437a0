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

/// The house's display over the field: whose it is and how well liked, the ways to change the own one, its upgrade, and
/// what a tap on furniture or a pet tells.
class HousingSceneUI : public Component, public IBFUI {
public:
    static Ref<HousingSceneUI> OfField(); // absent while the field has no display

    enum class HousingMode : int { PetPlacing, FurniturePlacing, FurnitureEdit };
    HousingMode housingMode = HousingMode::PetPlacing; // the one last opened

    void Init(bool isMyHouse); // on each entry
    void Clear();              // the house is left
    /// Whether a tap on something in the house tells of it. The editing windows switch it off while they are open.
    void SetActiveMiniInfo(bool value);
    void RefreshSizeChangePanelInfo() { curPlayerFloor = -1; } // a floor has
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
    int curPlayerFloor = -1; // -1: to be looked at anew
    Ref<FObject> touchStartNode, nowInfoShowingNode;
    RequestGuard guard;
};
