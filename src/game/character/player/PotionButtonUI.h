#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class CustomTextMesh;
class Kit2dRadialFillSprite;
class PlayerHPPotion;

/// The button that drinks an HP potion. It shows the stock, the cool time and the wait for the next potion as the
/// character's potions tell it to, and changes none of them.
class PotionButtonUI : public InSlot<&BFUIPlacement::PlacementReference::potion> {
public:
    Ref<PlayerHPPotion> HPPotion; // without them it does nothing

    void Init();
    void RefreshPotionButtonMask();       // stock and cool time
    void UpdatePotionMask();              // whether it is darkened
    void RefreshPotionRecharge(int left); // 0 shows no wait
    // How many are drunk at once: as the player has set it, or so many.
    void SetUseCount();
    void SetUseCount(int count);
    // The ring that turns while potions are drunk by themselves: by the option, or as told.
    void StartAutoPotionAnim();
    void SetAutoPotionAnim(bool value) { PotionAnimation->SetActive(value); }

    void NameFields(Fields& f) override;

private:
    void OnClick();

    Ref<CustomTextMesh> PotionCountTMash, PotionRemainTimeTMash, potionUseCountTMash;
    Ref<Kit2dRadialFillSprite> PotionButtonMask, potionRemainTimeSprite;
    Ref<SceneObject> PotionAnimation;
    Color autoRechargedNotifyColor; // of the stock while it refills
    int preRefreshHPPotionCount = -1, shownSeconds = -1;
};
