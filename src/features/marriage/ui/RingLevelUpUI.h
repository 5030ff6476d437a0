/*
 * Defines a popup whose preview rests on two things: the ring kept by Refresh and the potion
 * picked from the list.
 */
#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class RingOptionList;
class SimulatableProgressBar;
class Stepper;
class UserItemData;
struct ItemGameData;
struct MarryRing;

/// Feeds love potions to the couple's ring, with a preview of the result.
class RingLevelUpUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnStart() override;
    void Refresh(const MarryRing& ring); // after a change; clears the selected potion
    void Close() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void ChangePotion(std::shared_ptr<UserItemData> potion);
    // Smallest number that brings the ring to its top level, regardless of how many the player
    // owns; 0 if it is there already or the item gives no experience.
    int MaxPotionCount(const ItemGameData& potion) const;
    void CountChanged(int count);
    void ShowRing(int gain);
    void SetLevelUpButton(bool active);
    void LevelUpRing();

    Ref<SceneObject> ringSlotHolder, potionSlotHolder;
    Ref<CustomTextMesh> itemDescText, progressBarPercentText, expText, potionNameText;
    Ref<SimulatableProgressBar> ringEXPProgressBar;
    Ref<RingOptionList> options;
    Ref<Stepper> stepper;
    Ref<CommonButton> levelUpButton;

    Ref<CommonSlot> ringSlot, potionSlot;
    Ref<OrvaneUIControl> potionList;
    std::vector<int> showItems;
    const MarryRing* currentRing = nullptr; // the hero's ring
    // Null until an item is picked, and again after each Refresh; LevelUpRing does nothing while
    // it is null.
    std::shared_ptr<UserItemData> potion;
};
