#include "features/events/bingo/BingoPopup.h"

#include "features/events/bingo/BingoBoard.h"
#include "features/events/bingo/BingoRegisterYesNoPopup.h"
#include "features/events/bingo/BingoSlot.h"
#include "game/Window.h"
#include "game/effects/EffectManager.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/BingoDataManager.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/constants/EffectNames.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/Protocol.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/text/RemainTimeText.h"
#include "user/account/Balance.h"
#include "user/badges/Notices.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/items/OwnBag.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(BingoPopup);
static const bool hasBingoSetting = OrvaneUISettings::Holds<BingoPopup::Setting>();

static constexpr int LinesDoneText = 262886, LeftText = 262887, NothingHeldText = 262408, GainTitle = 262298;
static constexpr float LineSeconds = 1.5f;

void BingoPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("lines", lines);
    f("slotTemplate", slotTemplate);
    f("lineRewardSlotTemplate", lineRewardSlotTemplate);
    f("scrollArea", scrollArea);
    f("rowRewardArea", rowRewardArea);
    f("colRewardArea", colRewardArea);
    f("AllBingoSlot", AllBingoSlot);
    f("allRewardSlotComplete", allRewardSlotComplete);
    f("allBingoReward", allBingoReward);
    f("completeBingoCount", completeBingoCount);
    f("rewardNotice", rewardNotice);
    f("AllBingoSlotName", AllBingoSlotName);
    f("rewardAllButton", rewardAllButton);
    f("unsatisfiedYesNoPopup", unsatisfiedYesNoPopup);
    f.Action("RewardAllBingo", &BingoPopup::RewardAllBingo);
}

void BingoPopup::RefreshUI() {
    if (Bingo().CurrBingoDB().begin() == Bingo().CurrBingoDB().end()) return;
    if (!Bingo().IsInitialized())
        return OrvaneUIManager::YesPopup(BingoDataManager::NotReadyText, Bound(this, [this] { Close(); }));
    board = BingoBoard();
    if (!board.IsThere()) return;
    allBingoReward->Show(std::vector{board.wholeReward});
    AllBingoSlotName->SetText(CommonUtil::GetGiftDataToNameAndCount(board.wholeReward));
    GenerateSlots();
    for (int line = 0; line < BingoBoard::Lines; line++)
        lines[static_cast<size_t>(line)]->SetActive(BingoBoard::IsComplete(line));
    SetDisplayUI(NoCell);
}

void BingoPopup::OnWake() {
    Follow(this, [] { return OwnBagState(); }, [this] {
        for (const auto& slot : slotList) slot->Refresh();
    });
}

bool BingoPopup::OnClickBackBtn() {
    if (!unsatisfiedYesNoPopup->Object().ActiveSelf()) return OrvaneUIPopup::OnClickBackBtn();
    unsatisfiedYesNoPopup->Close();
    return false;
}

// Board.

static BingoLineRewardSlot::State StateOf(int line) {
    return BingoBoard::IsRewarded(line)   ? BingoLineRewardSlot::Complete
           : BingoBoard::IsComplete(line) ? BingoLineRewardSlot::Available
                                          : BingoLineRewardSlot::Open;
}

void BingoPopup::GenerateSlots() {
    while (slotList.size() < BingoBoard::Cells) slotList.push_back(Instantiate(slotTemplate, scrollArea));
    while (rewardSlotList.size() < BingoBoard::Lines)
        rewardSlotList.push_back(Instantiate(lineRewardSlotTemplate,
                                             rewardSlotList.size() < BingoBoard::Size ? rowRewardArea : colRewardArea));
    for (int cell = 0; cell < BingoBoard::Cells; cell++)
        slotList[static_cast<size_t>(cell)]->Init(*board.cells[static_cast<size_t>(cell)],
                                                  Bound(this, [this, cell] { OnSelectBingoSlot(cell); }));
    for (int line = 0; line < BingoBoard::Lines; line++) {
        const auto& slot = rewardSlotList[static_cast<size_t>(line)];
        slot->Init(board.lineRewards[static_cast<size_t>(line)], Bound(this, [this, line] { OnSelectReward(line); }));
        slot->Show(StateOf(line));
    }
}

void BingoPopup::SetDisplayUI(int newlyFilled) {
    bool isLineNew = false;
    for (int line = 0; line < BingoBoard::Lines; line++) {
        const auto& mark = lines[static_cast<size_t>(line)];
        if (mark->ActiveSelf() || !BingoBoard::IsComplete(line)) continue;
        mark->SetActive(true);
        isLineNew = true;
        CoroutineManager::Instance()->AddCoroutine(this, CoNewBingLine(line));
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CONGRATULATION);
    }
    if (!isLineNew && newlyFilled != NoCell)
        EffectManager::Instance()->CreateUIEffect(Constants::uiEffectBingoSpace,
                                                  &slotList[static_cast<size_t>(newlyFilled)]->Object(), false);

    const int count = BingoBoard::CompleteLines();
    const bool canClaim = BingoBoard::CanClaimWhole();
    rewardAllButton->SetBlock(!canClaim);
    if (canClaim && !allAwardEffect)
        allAwardEffect =
            EffectManager::Instance()->CreateUIEffect(Constants::uiEffectBingoavAilable, AllBingoSlot, false);
    if (allAwardEffect) allAwardEffect->SetActive(canClaim);
    allRewardSlotComplete->SetActive(count == BingoBoard::Lines && !canClaim);

    const DateTime end = DateTime::Parse(board.cells[0]->end_date).AddDays(1); // the end date is included
    constexpr double tooManyDays = 3650;                                       // permanent, so no end is shown
    if ((end - ServerTime()).TotalDays() >= tooManyDays) rewardNotice->SetText("");
    else RemainTimeText::Keep(*rewardNotice, LeftText, end);
    completeBingoCount->SetText(FilledText(LinesDoneText, {{"{count}", count}, {"{max_count}", BingoBoard::Lines}}));
    BingoBoard::CheckRewardableAll();
}

Routine BingoPopup::CoNewBingLine(int line) {
    const auto effect = EffectManager::Instance()->CreateUIEffect(Constants::uiEffectBingoLine,
                                                                  lines[static_cast<size_t>(line)], false);
    if (!effect) co_return;
    const int end = line < BingoBoard::Size ? line * BingoBoard::Size + BingoBoard::Size - 1 : line - BingoBoard::Size;
    effect->SetPosition(slotList[static_cast<size_t>(end)]->Object().Position());
    co_yield CoroutineManager::Wait(LineSeconds);
    if (const auto effects = EffectManager::Instance()) effects->DestroyUIEffect(effect);
}

// Rewards.

void BingoPopup::OnSelectReward(int line) {
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL2);
    if (BingoBoard::IsRewarded(line)) return;
    if (!BingoBoard::IsComplete(line))
        return DescribedUI::Instance()->ShowDescribed(board.lineRewards[static_cast<size_t>(line)],
                                                      rewardSlotList[static_cast<size_t>(line)]->Object().Position(),
                                                      false);
    if (line < BingoBoard::Size) RequestRewardBingo(line + 1, 0);
    else RequestRewardBingo(0, line - BingoBoard::Size + 1);
}

void BingoPopup::RewardAllBingo() {
    if (BingoBoard::CanClaimWhole()) RequestRewardBingo(0, 0);
}

void BingoPopup::RequestRewardBingo(int row, int col) {
    const auto toAccount = [row, col](const Record& reply) {
        Bingo().BingoData->SetRewarded(row, col);
        BingoBoard::CheckRewardableAll();
        if (const Record goods = RecordReader("a bingo reward", *reply).Or<Record>("2", {}))
            AccountDataManager::GainGoods(goods)->SetNewIcon(true)->ShowNotification(cText::GetText(GainTitle));
    };
    guard.Ask(Protocol::REQUEST_REWARD_BINGO, Keys({{"x", col}, {"y", row}}), toAccount,
              [this](const RequestGuard::Answer& answer) {
                  if (answer) return RefreshUI();
                  if (answer.code == ResultCode::NOT_ENOUGH_INVENTORY)
                      OrvaneUIManager::YesPopup(RefusalTexts::NoRoomForReward);
                  if (answer.code == ResultCode::NOT_ENOUGH_PET_INVENTORY)
                      OrvaneUIManager::YesPopup(RefusalTexts::NoRoomForPetReward);
                  if (answer.code != ResultCode::BINGGO_TIME_OUT) return;
                  BingoDataManager::BINGO_TIME_OUT(answer.reply, {});
                  Close();
              });
}

// Filling cells.

void BingoPopup::OnSelectBingoSlot(int cell) {
    if (BingoBoard::IsFilled(cell)) return;
    unsatisfiedYesNoPopup->Show(*board.cells[static_cast<size_t>(cell)],
                                Bound(this, [this, cell] { OnClickRegistYesButton(cell); }),
                                Bound(this, [this, cell] { OnClickForceRegisterYesButton(cell); }));
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL2);
}

void BingoPopup::OnClickRegistYesButton(int cell) {
    const BinggoPanData& row = *board.cells[static_cast<size_t>(cell)];
    if (row.collect_type != static_cast<int>(E_GIFT_TYPE::ITEM)) return;
    const CharacterItemInfo& bag = OwnData().CharItemInfo;
    const int held = bag.GetUserItemCount(row.collect_id);
    if (held == 0) {
        TellInField(NothingHeldText);
        return;
    }
    const int used = std::min(held, Bingo().Missing(row));
    std::vector<int64_t> stacks;
    for (const auto& stack : bag.GetUserItem(row.collect_id, used)) stacks.push_back(stack->m_nNo);
    RequestRegisterBingoItem(cell, std::move(stacks), 0, used);
}

void BingoPopup::OnClickForceRegisterYesButton(int cell) {
    const int price = board.cells[static_cast<size_t>(cell)]->cash;
    if (HasEnough(PayType::DIA, price)) RequestRegisterBingoItem(cell, {}, price, 0);
}

void BingoPopup::RequestRegisterBingoItem(int cell, std::vector<int64_t> stacks, int cash, int useCount) {
    const BinggoPanData& row = *board.cells[static_cast<size_t>(cell)];
    const auto payload = Keys({{"1", row.id}, {"3", cash}, {"4", useCount}});
    if (!stacks.empty()) payload->PutLongArray("2", std::move(stacks));
    const auto toAccount = [&row, cash, useCount](const Record&) {
        AchieveDataManager::Instance()->BingoGetCheck();
        if (cash > 0) {
            DeductPrice(PayType::DIA, cash);
            Bingo().BingoData->SetBoard(row.id);
        } else {
            Bingo().BingoData->SetRegisterCount(row.id, useCount);
        }
        Bingo().TryOffBingoIndex(row.id);
        if (useCount > 0) OwnData().CharItemInfo.RemoveUserItemData(row.collect_id, static_cast<int16_t>(useCount));
        BingoBoard::CheckRewardableAll();
    };
    guard.Ask(Protocol::REQUEST_REGISTER_BINGO, payload, toAccount, [this, cell](const RequestGuard::Answer& answer) {
        if (!answer) return BingoDataManager::BINGO_TIME_OUT(answer.reply, Bound(this, [this] { Close(); }));
        for (const auto& slot : slotList) slot->Refresh(); // other cells may need the same item
        SetDisplayUI(cell);
        for (int line = 0; line < BingoBoard::Lines; line++)
            rewardSlotList[static_cast<size_t>(line)]->Show(StateOf(line), LineSeconds);
    });
}

void BingoPopup::OnDestroy() {
    if (const auto effects = EffectManager::Instance(); effects && allAwardEffect)
        effects->DestroyUIEffect(allAwardEffect);
    OrvaneUIPopup::OnDestroy();
}
