#pragma once
#include "engine/Component.h"
#include "engine/net/GSObject.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class GiftSlots;
class SceneObject;

// Two views of bingo rewards. Not used by any window yet.

/// The reward for a number of lines, and whether the player has received it.
class BingoRewardSlot : public Component {
public:
    void Render(const GiftData& gift, int number, int bingoCount);
    void Release();
    void NameFields(Fields& f) override;

private:
    Ref<GiftSlots> rewardItem;
    Ref<CustomTextMesh> lineTMesh, rewardItemNameTMesh;
    Ref<SceneObject> receiveGo;
};

/// Lists the rewards except the first, which is for the whole board.
class BingoRewardView : public Component {
public:
    void Init(const std::vector<GiftData>& rewards, int bingoCount);
    void Release(); // hides the view
    void NameFields(Fields& f) override;

private:
    RowList<BingoRewardSlot> list;
};

/// Shows a single reward.
class BingoRewardPopup : public Component {
public:
    // call before the reward is added: for potions, the reply only contains the new total, so the old one must be known
    void Ready();
    void Show(const Record& goods);
    void Close();
    void NameFields(Fields& f) override;

private:
    int previousPotionCount = 0;
    Ref<GiftSlots> giftSlot;
    Ref<CustomTextMesh> itemText;
};
