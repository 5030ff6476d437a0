#pragma once
#include "features/events/bingo/BingoBoard.h"
#include "ground/core/config/IOrvaneUISetting.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/requests/IShop.h"

class BingoLineRewardSlot;
class BingoRegisterYesNoPopup;
class BingoSlot;
class GiftSlots;
class CommonButton;
class CustomTextMesh;

/// The bingo board: the player fills cells with the items they ask for, and gets rewards for each row, each column and
/// the whole board.
class BingoPopup : public OrvaneUIPopup, public IShop {
public:
    struct Setting : UISetting<UISettingType::Bingo> {
        bool showDiaButton = true; // fills a cell immediately for diamonds
        void NameFields(Fields& f) { f("showDiaButton", showDiaButton); }
    };

    void SetScreen(const OpenRequest&) override { RefreshUI(); }
    void RefreshUI() override;
    void OnWake() override;
    bool OnClickBackBtn() override;
    void ChangeShop(ShopTabType) override {}
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void GenerateSlots();
    void SetDisplayUI(int newlyFilled);
    Routine CoNewBingLine(int line);
    void OnSelectBingoSlot(int cell);
    void OnSelectReward(int line);
    void RewardAllBingo();
    void RequestRewardBingo(int row, int col);
    void OnClickRegistYesButton(int cell);
    void OnClickForceRegisterYesButton(int cell);
    void RequestRegisterBingoItem(int cell, std::vector<int64_t> stacks, int cash, int useCount);

    static constexpr int NoCell = -1; // no cell has just been filled
    BingoBoard board;
    RequestGuard guard;
    std::vector<Ref<BingoSlot>> slotList;
    std::vector<Ref<BingoLineRewardSlot>> rewardSlotList; // indexed by line
    std::vector<Ref<SceneObject>> lines;                  // marks for complete lines
    Ref<BingoSlot> slotTemplate;
    Ref<BingoLineRewardSlot> lineRewardSlotTemplate;
    Ref<SceneObject> scrollArea, rowRewardArea, colRewardArea, AllBingoSlot, allRewardSlotComplete, allAwardEffect;
    Ref<GiftSlots> allBingoReward;
    Ref<CustomTextMesh> completeBingoCount, rewardNotice, AllBingoSlotName;
    Ref<CommonButton> rewardAllButton;
    Ref<BingoRegisterYesNoPopup> unsatisfiedYesNoPopup;
};
