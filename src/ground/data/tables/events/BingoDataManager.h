#pragma once
#include "engine/Pending.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/BinggoPanData.h"

class BingoDataManager : public OrvaneDataMono<BingoDataManager, eDataManagerType::BingoDataManager> {
public:
    const Records<BinggoPanData>& BingoDB() const { return bingoDB.Rows(); }
    /// The rows of the board whose days include the device's date; once found, it stays. Empty while there is none.
    RowRange<BinggoPanData, int64_t> CurrBingoDB();
    void ReadData(OrvaneDB& db) override;

    void SetCurrentBingoDBOnce() { CurrBingoDB(); }
    void RequestBingoInfo(std::function<void()> onDone) { PENDING("bingo"); }
    void CheckBingoAdd(int itemId, int64_t serial) { PENDING("bingo"); }
    void CheckBingoRemove(int itemId, int64_t serial) { PENDING("bingo"); }

private:
    void SetCurrentBingoDB();

    Table<&BinggoPanData::group_id, Duplicates::FirstWins> bingoDB;
    std::optional<int> currGroupID;
};
