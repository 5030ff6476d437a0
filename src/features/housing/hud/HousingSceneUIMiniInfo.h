#pragma once
#include "features/housing/hud/HousingDynamicPopupShower.h"
#include "ground/net/RequestGuard.h"

class CommonSlot;
class CustomTextMesh;
class GameScene_House;
class Kit2dUIItem;
class MyUIProgressBar;

/// The house HUD's popup about the piece of furniture or the pet that was tapped. In the own house it also collects
/// what a pet has learnt, and finishes an upgrade whose time is over.
class HousingSceneUIMiniInfo : public Component {
public:
    void Init(bool isMyHouse); // on each entry
    void ShowAt(FObject& node);
    void Hide();
    void HideImmediately();
    Signal<> onHide;

    void NameFields(Fields& f) override;

private:
    void ShowData();
    void ShowPet();
    void ShowFurniture();
    void Follow(Signal<int>& timer, int left, int captionText);
    void ShowTime(int left);
    void Forget();
    void OnClickUpgradeButton();
    void CollectEXP();

    Ref<HousingDynamicPopupShower> shower;
    Ref<Kit2dUIItem> upgradeButton;
    Ref<SceneObject> slotPos, petRoot, furnitureRoot, remainTimerRoot;
    Ref<MyUIProgressBar> petExp;
    Ref<CustomTextMesh> petExpGuageLabel, gettableExpText, furnitureType, decoPoint, itemName, remainTimeLabel,
        upgradeEndText;
    Ref<CommonSlot> slot;
    bool isMyHouse = true;
    Ref<FObject> curNode;
    Ref<GameScene_House> scene;
    std::unique_ptr<Handlers> listening; // to the timer of what is shown
    RequestGuard guard;
};
