#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class CustomTextMesh;
class Kit2dRadialFillSprite;
class PlayerHPPotion;

/// The button that drinks an HP potion. It shows the stock, the cooldown and the time until the next potion, as told by
/// PlayerHPPotion.
class PotionButtonUI : public InSlot<&BFUIPlacement::PlacementReference::potion> {
public:
    Ref<PlayerHPPotion> HPPotion; // if null, the button does nothing

    void Init();
    void RefreshPotionButtonMask();       // stock and cooldown
    void UpdatePotionMask();              // whether the button is darkened
    void RefreshPotionRecharge(int left); // 0 hides the time
    // How many potions are drunk at once: the player's setting, or `count`.
    void SetUseCount();
    void SetUseCount(int count);
    // The ring that rotates while potions are used automatically: according to the option, or to `value`.
    void StartAutoPotionAnim();
    void SetAutoPotionAnim(bool value) { PotionAnimation->SetActive(value); }

    void NameFields(Fields& f) override;

private:
    void OnClick();

    Ref<CustomTextMesh> PotionCountTMash, PotionRemainTimeTMash, potionUseCountTMash;
    Ref<Kit2dRadialFillSprite> PotionButtonMask, potionRemainTimeSprite;
    Ref<SceneObject> PotionAnimation;
    Color autoRechargedNotifyColor; // for the stock while it refills
    int preRefreshHPPotionCount = -1, shownSeconds = -1;
};
