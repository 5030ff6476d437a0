#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonMarqueeText;
class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;

/// A level of the costume book.
struct RewardDetailSlotData {
    int Level, Score;
    std::string Desc;              // stat bonuses
    GiftData Reward;               // type 0: no reward
    bool IsCompleted, IsHighlight; // whether the player has reached the level; whether it is the player's current level
};

class NewCostumeBookRewardDetailSlot : public Component, public IWrapContentChild<RewardDetailSlotData> {
public:
    void SetData(const RewardDetailSlotData& data) override;
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> levelText, scoreText;
    Ref<SceneObject> rewardSlotPos, arrow, slotMask, slotCompleteMask;
    Ref<CommonMarqueeText> descText;
    Ref<Kit2dSprite> leftSprite, centerSprite;
    Ref<CommonSlot> rewardSlot;
};

/// Part of the costume book window: the beauty levels with their gifts and bonuses. The window shows and hides it.
class NewCostumeBookRewardDetailPopup : public Component {
public:
    void Init(std::function<void()> closeAction); // call each time this part is shown
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void GenerateList();
    void OpenBonusEffectPopup();

    Ref<Kit2dUIItem> closeBtn, bonusEffectPopupButton;
    Ref<CustomTextMesh> scoreText;
    Ref<WrapContent> scroll;
    IWrapContentHelper<NewCostumeBookRewardDetailSlot, RewardDetailSlotData> helper;
    std::function<void()> close;
};
