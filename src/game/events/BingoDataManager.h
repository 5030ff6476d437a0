#pragma once
#include "game/events/BingoInfo.h"
#include "ground/core/PerHero.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/BinggoPanData.h"
#include "ground/data/tables/items/GiftData.h"

/// The bingo boards, and the account's progress on the current one.
class BingoDataManager : public OrvaneDataMono<BingoDataManager, eDataManagerType::BingoDataManager> {
public:
    const Records<BinggoPanData>& BingoDB() const { return bingoDB.Rows(); }
    /// The rows of the board for the server's current date, kept until the next join. Empty if no board is active.
    RowRange<BinggoPanData, int64_t> CurrBingoDB();
    const BinggoPanData* Cell(int id);                       // a cell of the current board
    bool IsBingoItem(int itemId) { return CellFor(itemId); } // whether a cell of the board requires this item
    /// The rewards of the current board in the table's order: for the whole board, the columns and the rows.
    std::vector<GiftData> BingoRewardItemList();
    void ReadData(OrvaneDB& db) override;

    // The account's board.
    PerAccount<BingoInfo> BingoData;
    PerAccount<int> rewardableCnt = 0; // complete lines whose reward hasn't been claimed

    void SetCurrentBingoDBOnce(); // called on every join: selects the current board again
    void RequestBingoInfo(std::function<void()> onDone);
    bool IsInitialized() const { return BingoData->isInitialized; }
    bool IsFulfill(int id);
    void TryOffBingoIndex(int id); // call after filling a cell: the badge no longer counts it
    /// How many items a cell still needs.
    int Missing(const BinggoPanData& cell) const { return cell.collect_size - BingoData->GetRegisterCount(cell.id); }

    // Updates the badge. It is shown if the bag has enough items for a cell, or if a reward is waiting.
    void CheckBingoAdd(int itemId, int64_t serial);
    void CheckBingoRemove(int itemId, int64_t serial);

    static constexpr int NotReadyText = 260342;
    /// Tells the player why the server refused: the board isn't ready yet, or its time is over.
    static void BINGO_TIME_OUT(const Record& reply, std::function<void()> close);

private:
    void SetCurrentBingoDB();
    const BinggoPanData* CellFor(int itemId);
    void CheckItem(int itemId);
    void ShowBadge() const;

    Table<&BinggoPanData::group_id, Duplicates::FirstWins> bingoDB;
    std::optional<int> currGroupID;
    PerHero<std::map<int, bool>> bingoIdx; // whether the bag has enough of an item for its cell, by item id
};
