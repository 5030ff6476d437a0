#pragma once
#include "engine/Vector.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class Animation;
struct AnimationClip;
class CommonButton;
class ConnectRewardBoardCell;
class ConnectRewardFinishReward;
class CustomTextMesh;
class Die;
class GiftSlots;
class PriceButton;

/// The dice board: the player rolls a die, and a piece moves along the cells. The rewards for the cell and for each lap
/// arrive by mail.
class ConnectRewardUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void RefreshUI() override; // requests the data again after the piece has stopped
    void OnWake() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

    /// The direction from the previous cell to `cell`, in cells.
    static Vector2 StepTo(int cell);

private:
    void BoardCellLoad();
    void FinishRewardLoad();
    void OnFinishRewardTab();
    void ShowButtons();
    void CreateDiceControl(int cell);
    void OnDiceStartButton();
    void OnDiceStartButton_ByCash();
    void Throw(int dia);
    void SetDiceControlMove(int number, bool isLap);
    void Land(bool isLap);
    Routine Hop(int cells, bool isLap);
    bool IsBusy() const;
    Ref<ConnectRewardBoardCell> CellAt(int pos) const;

    std::vector<Ref<ConnectRewardBoardCell>> boardCellList;
    int Current_Connect_Pos = 0;
    bool isMoving = false, isRefreshDue = false;

    Vector2 BOARD_CELL_INTERVAL; // in pixels
    int DICE_CONTROL_MODEL_ID = 0;
    std::string DICE_CONTROL_IDLE_ANIM = "Idle", DICE_CONTROL_MOVE_ANIM = "Hop";
    std::shared_ptr<AnimationClip> DICE_CONTROL_MOVE_ANIMCLIP;
    float DICE_CONTROL_MOVE_DURATION = 0.3f, DICE_CONTROL_SIZE = 1;
    Ref<ConnectRewardBoardCell> BoardCell;
    Ref<Die> Dice;
    Ref<SceneObject> DiceControl;
    Ref<Animation> diceControlAnim;
    std::vector<Ref<ConnectRewardFinishReward>> finishRewardList;
    Ref<ConnectRewardFinishReward> lap;
    Ref<GiftSlots> nextLap;
    Ref<SceneObject> FinishReward_Small, FinishReward_Big; // for the next lap, and for all laps
    Ref<CommonButton> FinishReward_Small_Button, FinishReward_Big_Button;
    Ref<CommonButton> DiceStartButton;
    Ref<CustomTextMesh> freeThrows, leftTime;
    Ref<PriceButton> DiceStartButton_ByCash;
};
