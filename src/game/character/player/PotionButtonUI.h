#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class CustomTextMesh;
class Kit2dRadialFillSprite;
class PlayerHPPotion;

/// The button that drinks an HP potion. It shows the stock, the cooldown and the time until the next potion, which it
/// gets from PlayerHPPotion.
class PotionButtonUI : public InSlot<&BFUIPlacement::PlacementReference::potion> {
public:
    Ref<PlayerHPPotion> HPPotion; // if null, the button does nothing

    void Init();
    void RefreshPotionButtonMask();       // shows the stock and the cooldown
    void UpdatePotionMask();              // darkens the button if no potion can be used
    void RefreshPotionRecharge(int left); // 0 hides the time
    // Shows how many potions are drunk at once: the player's setting, or `count`.
    void SetUseCount();
    void SetUseCount(int count);
    // Shows a rotating ring while potions are used automatically: depending on the player's option, or on `value`.
    void StartAutoPotionAnim();
    void SetAutoPotionAnim(bool value) { PotionAnimation->SetActive(value); }

    void NameFields(Fields& f) override;

private:
    void OnClick();

    Ref<CustomTextMesh> PotionCountTMash, PotionRemainTimeTMash, potionUseCountTMash;
    Ref<Kit2dRadialFillSprite> PotionButtonMask, potionRemainTimeSprite;
    Ref<SceneObject> PotionAnimation;
    Color autoRechargedNotifyColor; // colour of the stock while it refills
    int preRefreshHPPotionCount = -1, shownSeconds = -1;
};
