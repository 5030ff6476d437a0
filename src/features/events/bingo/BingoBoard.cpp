#include "features/events/bingo/BingoBoard.h"

#include "game/events/BingoDataManager.h"
#include "user/badges/InducingObject.h"

BingoDataManager& Bingo() { return *BingoDataManager::Instance(); }

BingoBoard::BingoBoard() {
    for (const BinggoPanData& row : Bingo().CurrBingoDB())
        if (row.collect_id) cells.push_back(&row);
    const std::vector<GiftData> rewards = Bingo().BingoRewardItemList();
    if (cells.size() != Cells || rewards.size() <= Lines) {
        cells.clear();
        return;
    }
    wholeReward = rewards[0]; // the list continues with the rewards for columns, then those for rows
    lineRewards.assign(rewards.begin() + 1 + Size, rewards.begin() + 1 + Lines);
    lineRewards.insert(lineRewards.end(), rewards.begin() + 1, rewards.begin() + 1 + Size);
}

bool BingoBoard::IsFilled(int cell) { return Bingo().IsFulfill(cell + 1); }

bool BingoBoard::IsComplete(int line) {
    const int first = line < Size ? line * Size : line - Size, step = line < Size ? 1 : Size;
    for (int i = 0; i < Size; i++)
        if (!IsFilled(first + i * step)) return false;
    return true;
}

bool BingoBoard::IsRewarded(int line) {
    return line < Size ? Bingo().BingoData->IsAlreadyGetReward(line + 1, 0)
                       : Bingo().BingoData->IsAlreadyGetReward(0, line - Size + 1);
}

int BingoBoard::CompleteLines() {
    int count = 0;
    for (int line = 0; line < Lines; line++) count += IsComplete(line);
    return count;
}

bool BingoBoard::CanClaimWhole() { return CompleteLines() == Lines && !Bingo().BingoData->IsAlreadyGetReward(0, 0); }

void BingoBoard::CheckRewardableAll() {
    int& waiting = Bingo().rewardableCnt;
    waiting = 0;
    for (int line = 0; line < Lines; line++) waiting += IsComplete(line) && !IsRewarded(line);
    if (waiting > 0 || CanClaimWhole()) InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::BINGO);
    else InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::BINGO);
}
