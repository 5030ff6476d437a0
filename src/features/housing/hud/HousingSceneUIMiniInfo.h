#pragma once
#include "features/housing/hud/HousingDynamicPopupShower.h"
#include "ground/net/RequestGuard.h"

class CommonSlot;
class CustomTextMesh;
class GameScene_House;
class Kit2dUIItem;
class MyUIProgressBar;

/// The popup with information about the tapped furniture or pet. In the player's own house, its button also collects a
/// pet's experience, or completes a finished upgrade.
class HousingSceneUIMiniInfo : public Component {
public:
    void Init(bool isMyHouse); // call each time the hero enters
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
    std::unique_ptr<Handlers> listening; // subscribed to the timer of the thing shown
    RequestGuard guard;
};
