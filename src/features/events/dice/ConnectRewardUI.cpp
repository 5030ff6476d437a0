#include "features/events/dice/ConnectRewardUI.h"

#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "engine/models/Animation.h"
#include "features/events/dice/ConnectRewardBoardCell.h"
#include "features/events/dice/ConnectRewardFinishReward.h"
#include "features/events/dice/ConnectRewardSetting.h"
#include "features/events/dice/Die.h"
#include "game/Window.h"
#include "game/events/ConnectRewardDataManager.h"
#include "game/hud/notices/WindowAnswers.h"
#include "game/pets/PetManager.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "user/account/Balance.h"
#include "user/badges/InducingObject.h"

COMPONENT(ConnectRewardUI);
static const bool hasConnectRewardSetting = OrvaneUISettings::Holds<ConnectRewardSetting>();

namespace Place = ReplacingValueType;

static constexpr int Cells = 20, LapRewards = 5;
static constexpr int LapTitle = 260361, LapText = 260906, LandingTitle = 260360, LandingText = 260907,
                     ThrowsText = 262892, FreeThrowText = 262893, BuyText = 263638;

static ConnectRewardDataManager& Board() { return *ConnectRewardDataManager::Instance(); }

void ConnectRewardUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("BOARD_CELL_INTERVAL", BOARD_CELL_INTERVAL);
    f("DICE_CONTROL_MODEL_ID", DICE_CONTROL_MODEL_ID);
    f("DICE_CONTROL_IDLE_ANIM", DICE_CONTROL_IDLE_ANIM);
    f("DICE_CONTROL_MOVE_ANIM", DICE_CONTROL_MOVE_ANIM);
    f("DICE_CONTROL_MOVE_ANIMCLIP", DICE_CONTROL_MOVE_ANIMCLIP);
    f("DICE_CONTROL_MOVE_DURATION", DICE_CONTROL_MOVE_DURATION);
    f("DICE_CONTROL_SIZE", DICE_CONTROL_SIZE);
    f("BoardCell", BoardCell);
    f("Dice", Dice);
    f("DiceControl", DiceControl);
    f("lap", lap);
    f("nextLap", nextLap);
    f("FinishReward_Small", FinishReward_Small);
    f("FinishReward_Big", FinishReward_Big);
    f("FinishReward_Small_Button", FinishReward_Small_Button);
    f("FinishReward_Big_Button", FinishReward_Big_Button);
    f("DiceStartButton", DiceStartButton);
    f("freeThrows", freeThrows);
    f("leftTime", leftTime);
    f("DiceStartButton_ByCash", DiceStartButton_ByCash);
}

void ConnectRewardUI::OnWake() {
    DiceStartButton->Init(this, &ConnectRewardUI::OnDiceStartButton);
    DiceStartButton_ByCash->Init(this, &ConnectRewardUI::OnDiceStartButton_ByCash);
    for (const auto& button : {FinishReward_Small_Button, FinishReward_Big_Button})
        button->Init(this, &ConnectRewardUI::OnFinishRewardTab);
    DayResetAction().Add(this, &ConnectRewardUI::RefreshUI);
    Board().OnFreeDice.Add(this, &ConnectRewardUI::ShowButtons);
    BoardCellLoad();
}

void ConnectRewardUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    const auto* setting =
        dynamic_cast<const ConnectRewardSetting*>(OrvaneUIManager::GetUISetting(UISettingType::ConnectReward));
    DiceStartButton_ByCash->SetActive(!setting || setting->showPremiumButton);
    Dice->Show(1);
    ShowButtons();
    RefreshUI();
}

void ConnectRewardUI::RefreshUI() {
    if (IsBusy()) {
        isRefreshDue = true;
        return;
    }
    Board().RequestGetConnectInfo(Bound(this, [this] {
        FinishRewardLoad();
        ShowButtons();
        CreateDiceControl(Board().Connect_Pos);
        Current_Connect_Pos = Board().Connect_Pos;
    }));
}

// Board.

Vector2 ConnectRewardUI::StepTo(int cell) { return {cell <= 5 || cell > 15 ? -1.f : 1.f, cell <= 10 ? 1.f : -1.f}; }

/// Places the cells in a diamond shape.
void ConnectRewardUI::BoardCellLoad() {
    const auto rows = Board().GetConnectRewardList_ByBoardCell();
    if (rows.size() < Cells) return BoardCell->Object().SetActive(false);
    Vector3 place = BoardCell->Object().LocalPosition();
    for (const ConnectRewardData& row : rows) {
        const int cell = static_cast<int>(boardCellList.size());
        if (cell == Cells) break;
        if (cell > 0) {
            const Vector2 step = StepTo(cell);
            place =
                place + Vector3{step.x * BOARD_CELL_INTERVAL.x, step.y * BOARD_CELL_INTERVAL.y} * (1 / PixelsPerUnit);
        }
        const auto made = cell == 0 ? BoardCell : Instantiate(BoardCell, BoardCell->Object().Parent());
        made->Object().SetLocalPosition(place);
        made->Init(row);
        boardCellList.push_back(made);
    }
}

Ref<ConnectRewardBoardCell> ConnectRewardUI::CellAt(int pos) const {
    return boardCellList.size() == Cells ? boardCellList[pos % Cells] : nullptr;
}

/// Shows the next lap's reward separately, and marks the last one received.
void ConnectRewardUI::FinishRewardLoad() {
    std::vector<GiftData> gifts;
    for (const ConnectRewardData& row : Board().GetConnectRewardList_ByFinishReward())
        gifts.emplace_back(static_cast<uint8_t>(row.reward_type), row.reward_id, row.reward_size);
    if (gifts.size() < LapRewards) return;
    const int count = static_cast<int>(gifts.size()), done = std::max<int>(Board().Connect_Cycle_Cnt, 0);
    nextLap->Show(std::vector{gifts[done % count]});
    if (finishRewardList.empty()) finishRewardList.push_back(lap);
    while (finishRewardList.size() < gifts.size()) finishRewardList.push_back(Instantiate(lap, lap->Object().Parent()));
    for (int i = 0; i < count; i++) finishRewardList[i]->Init(gifts[i], i + 1, done > 0 && i == (done - 1) % count);
}

void ConnectRewardUI::OnFinishRewardTab() {
    const bool isSmall = FinishReward_Small->ActiveSelf();
    FinishReward_Small->SetActive(!isSmall);
    FinishReward_Big->SetActive(isSmall);
    FinishRewardLoad();
}

void ConnectRewardUI::ShowButtons() {
    const int most = BasisType::CONNECT_REWARD_FREE_DICE_MAX_COUNT->GetInt();
    freeThrows->SetText(
        FilledText(ThrowsText, {{Place::COUNT, most - Board().Free_Dice_Cnt()}, {Place::MAX_COUNT, most}}));
    DiceStartButton->SetBlock(!Board().isFreeDice());
    DiceStartButton_ByCash->SetPrice(PayType::DIA, Board().GetPrice());
    DiceStartButton_ByCash->SetBlock(Board().GetPrice() == 0);
}

void ConnectRewardUI::OnFrame() {
    const bool isWaiting =
        Board().Free_Dice_Cnt() < BasisType::CONNECT_REWARD_FREE_DICE_MAX_COUNT->GetInt() && !Board().isFreeDice();
    leftTime->SetText(!isWaiting ? "" : FilledText(FreeThrowText, {{Place::MINUTE, Board().Connect_Left_Time()}}));
}

// Rolling.

bool ConnectRewardUI::IsBusy() const { return Dice->IsRolling() || isMoving; }

void ConnectRewardUI::OnDiceStartButton() {
    if (!IsBusy() && Board().isFreeDice()) Throw(0);
}

void ConnectRewardUI::OnDiceStartButton_ByCash() {
    const int price = Board().GetPrice();
    if (IsBusy() || price == 0 || !IsBuyable(PayType::DIA, price, true)) return;
    const PopupAction buy = Bound(this, [this, price] {
        if (!IsBusy()) Throw(price);
    });
    AskWithPrice(BuyText, price, PayType::DIA, buy);
}

void ConnectRewardUI::Throw(int dia) {
    Board().ResultGetConnectReward(dia, Bound(this, [this](int number, bool isLap) {
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_DICE_ROLLING);
        Dice->Roll(number, [this, number, isLap] { SetDiceControlMove(number, isLap); });
        ShowButtons();
    }));
}

// Piece.

void ConnectRewardUI::CreateDiceControl(int cell) {
    if (DiceControl->ChildCount() > 0 || !CellAt(cell)) return;
    const float size = DICE_CONTROL_SIZE;
    const auto piece =
        PetManager::loadMonsterPrefabOnUI(DICE_CONTROL_MODEL_ID, DiceControl, {size, size, size / 8}, 180);
    diceControlAnim = piece ? piece->GetInChildren<Animation>(true) : nullptr;
    if (diceControlAnim && DICE_CONTROL_MOVE_ANIMCLIP)
        diceControlAnim->AddClip(DICE_CONTROL_MOVE_ANIMCLIP, DICE_CONTROL_MOVE_ANIM);
    const Vector3 place = CellAt(cell)->Object().Position();
    DiceControl->SetPosition({place.x, place.y, DiceControl->Position().z});
}

void ConnectRewardUI::SetDiceControlMove(int number, bool isLap) {
    if (number < BasisType::CONNECT_REWARD_DICE_MIN->GetInt() ||
        number > BasisType::CONNECT_REWARD_DICE_MAX->GetInt() || !CellAt(0))
        return;
    isMoving = true;
    CoroutineManager::Instance()->AddCoroutine(this, Hop(number, isLap));
}

Routine ConnectRewardUI::Hop(int cells, bool isLap) {
    for (int hop = 1; hop <= cells; hop++) {
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_MOVE_DICE_HORSE);
        if (diceControlAnim) diceControlAnim->CrossFadeAnew(DICE_CONTROL_MOVE_ANIM, 0);
        const Vector3 from = DiceControl->Position(), to = CellAt(Current_Connect_Pos + hop)->Object().Position();
        for (float time = 0; time < DICE_CONTROL_MOVE_DURATION;) {
            co_yield nullptr;
            time = std::min(time + Clock::DeltaTime(), DICE_CONTROL_MOVE_DURATION);
            const float part = time / DICE_CONTROL_MOVE_DURATION;
            DiceControl->SetPosition({std::lerp(from.x, to.x, part), std::lerp(from.y, to.y, part), from.z});
        }
    }
    if (diceControlAnim) diceControlAnim->Play(DICE_CONTROL_IDLE_ANIM);
    Land(isLap);
}

static void Congratulate(int titleId, int textId) {
    constexpr float seconds = 5;
    WindowAnswers::Say(cText::GetText(titleId), cText::GetText(textId), seconds);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CONGRATULATION);
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
}

void ConnectRewardUI::Land(bool isLap) {
    isMoving = false;
    Current_Connect_Pos = Board().Connect_Pos;
    if (isLap) Congratulate(LapTitle, LapText);
    if (Current_Connect_Pos > 0) Congratulate(LandingTitle, LandingText);
    FinishRewardLoad();
    if (std::exchange(isRefreshDue, false)) RefreshUI();
}
