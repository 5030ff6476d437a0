#include "game/events/BingoDataManager.h"

#include "engine/DateTime.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

TABLE_MANAGER(BingoDataManager);

static constexpr int NoAnswerText = 260344, OverForHoursText = 262793;

void BingoDataManager::ReadData(OrvaneDB& db) {
    bingoDB.Read(db.GameDB());
    currGroupID.reset();
}

// The current board.

RowRange<BinggoPanData, int64_t> BingoDataManager::CurrBingoDB() {
    if (!currGroupID) SetCurrentBingoDB();
    return currGroupID ? bingoDB.All(*currGroupID) : RowRange<BinggoPanData, int64_t>({});
}

void BingoDataManager::SetCurrentBingoDBOnce() {
    currGroupID.reset();
    SetCurrentBingoDB();
}

void BingoDataManager::SetCurrentBingoDB() {
    const DateTime today = ServerTime().Date();
    for (const BinggoPanData& row : BingoDB())
        if (DateTime::Parse(row.start_date) <= today && today <= DateTime::Parse(row.end_date)) {
            currGroupID = row.group_id;
            break;
        }
    bingoIdx->clear();
    if (currGroupID)
        for (const BinggoPanData& row : bingoDB.All(*currGroupID))
            if (row.collect_id) (*bingoIdx)[row.collect_id] = false;
}

const BinggoPanData* BingoDataManager::Cell(int id) {
    for (const BinggoPanData& row : CurrBingoDB())
        if (row.id == id && row.collect_id) return &row;
    return nullptr;
}

const BinggoPanData* BingoDataManager::CellFor(int itemId) {
    for (const BinggoPanData& row : CurrBingoDB())
        if (row.collect_id == itemId) return &row;
    return nullptr;
}

std::vector<GiftData> BingoDataManager::BingoRewardItemList() {
    std::vector<GiftData> rewards;
    GiftData reward; // a row that isn't for a line gets the same reward as the row before it
    for (const BinggoPanData& row : CurrBingoDB()) {
        if (row.collect_id) continue;
        if (!row.binggo_x || !row.binggo_y)
            reward = GiftData(static_cast<uint8_t>(row.reward_type), row.reward_id, row.reward_size);
        reward.contents_id = row.id;
        rewards.push_back(reward);
    }
    return rewards;
}

// The account's board.

void BingoDataManager::RequestBingoInfo(std::function<void()> onDone) {
    Protocol::REQUEST_BINGO_INFO->Send(
        Keys({}), Bound(this, [=, this](bool ok, const Record& reply, const ResultCode*) {
            if (!ok) return BINGO_TIME_OUT(reply, {});
            const RecordReader read("the bingo board", *reply);
            const Record board = read.Or<Record>("2", {});
            if (read.Get<int>("1") != currGroupID.value_or(0) || !board ||
                RecordReader("the bingo board", *board).Get<int>("1") != AccountDataManager::Instance()->UserID)
                return;
            BingoData->Init(*board);
            if (onDone) onDone();
        }));
}

bool BingoDataManager::IsFulfill(int id) {
    const BinggoPanData* cell = Cell(id);
    return cell && Missing(*cell) <= 0;
}

void BingoDataManager::TryOffBingoIndex(int id) {
    if (const BinggoPanData* cell = Cell(id)) (*bingoIdx)[cell->collect_id] = false;
}

void BingoDataManager::ShowBadge() const {
    const bool isReady = std::ranges::any_of(*bingoIdx, [](const auto& each) { return each.second; });
    if (isReady || rewardableCnt > 0) InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::BINGO);
    else InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::BINGO);
}

void BingoDataManager::CheckBingoAdd(int, int64_t serial) {
    const auto item = IsInitialized() ? OwnData().CharItemInfo.GetUserItemByTempKey(serial) : nullptr;
    if (item) CheckItem(item->m_nItemId());
}

void BingoDataManager::CheckBingoRemove(int itemId, int64_t) {
    if (IsInitialized()) CheckItem(itemId);
}

void BingoDataManager::CheckItem(int itemId) {
    const BinggoPanData* cell = bingoIdx->contains(itemId) ? CellFor(itemId) : nullptr;
    if (!cell) return;
    (*bingoIdx)[itemId] = Missing(*cell) > 0 && OwnData().CharItemInfo.GetUserItemCount(itemId) >= Missing(*cell);
    ShowBadge();
}

void BingoDataManager::BINGO_TIME_OUT(const Record& reply, std::function<void()> close) {
    std::string text = cText::GetText(NotReadyText);
    if (!reply || !reply->ContainsKey("3") || !reply->ContainsKey("4")) {
        text = cText::GetText(NoAnswerText);
    } else if (reply->GetInt("3") != 0) {
        const DateTime over = CommonUtil::LongToDateTime(reply->GetLong("4"));
        const double hours = (ServerTime() - over).TotalHours();
        text = FilledText(OverForHoursText, {{"{hour}", static_cast<int>(hours)}});
    }
    OrvaneUIManager::YesPopup(text, std::move(close));
}
