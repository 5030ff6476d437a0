#pragma once
#include "game/events/BingoInfo.h"
#include "ground/core/PerHero.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/BinggoPanData.h"
#include "ground/data/tables/items/GiftData.h"

/// The bingo boards, and how far the account has come with the current one.
class BingoDataManager : public OrvaneDataMono<BingoDataManager, eDataManagerType::BingoDataManager> {
public:
    const Records<BinggoPanData>& BingoDB() const { return bingoDB.Rows(); }
    /// The rows of the board whose days include the server's date; once found, it stays until the next join. Empty
    /// while there is none.
    RowRange<BinggoPanData, int64_t> CurrBingoDB();
    const BinggoPanData* Cell(int id);                       // of the current board
    bool IsBingoItem(int itemId) { return CellFor(itemId); } // that one of its cells asks for
    /// What the current board gives, in the table's order: for the whole, for the columns and for the rows.
    std::vector<GiftData> BingoRewardItemList();
    void ReadData(OrvaneDB& db) override;

    // The account's board.
    PerAccount<BingoInfo> BingoData;
    PerAccount<int> rewardableCnt = 0; // lines that are complete and not yet rewarded

    void SetCurrentBingoDBOnce(); // chooses the board anew, with every join
    void RequestBingoInfo(std::function<void()> onDone);
    bool IsInitialized() const { return BingoData->isInitialized; }
    bool IsFulfill(int id);
    void TryOffBingoIndex(int id); // its item isn't waiting any more
    /// How many a cell still asks for.
    int Missing(const BinggoPanData& cell) const { return cell.collect_size - BingoData->GetRegisterCount(cell.id); }

    // The badge shows while the bag has enough of an item for its cell, or a reward waits.
    void CheckBingoAdd(int itemId, int64_t serial);
    void CheckBingoRemove(int itemId, int64_t serial);

    static constexpr int NotReadyText = 260342;
    /// Says why the server refused: the board's time is over.
    static void BINGO_TIME_OUT(const Record& reply, std::function<void()> close);

private:
    void SetCurrentBingoDB();
    const BinggoPanData* CellFor(int itemId);
    void CheckItem(int itemId);
    void ShowBadge() const;

    Table<&BinggoPanData::group_id, Duplicates::FirstWins> bingoDB;
    std::optional<int> currGroupID;
    PerHero<std::map<int, bool>> bingoIdx; // by item: whether the bag has enough for its cell
};
