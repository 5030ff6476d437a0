#pragma once
#include "engine/Component.h"
#include "engine/net/GSObject.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class GiftSlots;
class SceneObject;

// Two views of what bingo gives. No window opens them yet.

/// A number of lines, its reward, and whether it has been received.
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

/// Lists the rewards but for the first, which is that of the whole board.
class BingoRewardView : public Component {
public:
    void Init(const std::vector<GiftData>& rewards, int bingoCount);
    void Release(); // hides it
    void NameFields(Fields& f) override;

private:
    RowList<BingoRewardSlot> list;
};

/// Shows one gain.
class BingoRewardPopup : public Component {
public:
    void Ready(); // before the gain is applied: potions come with their new total
    void Show(const Record& goods);
    void Close();
    void NameFields(Fields& f) override;

private:
    int previousPotionCount = 0;
    Ref<GiftSlots> giftSlot;
    Ref<CustomTextMesh> itemText;
};
