#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/events/BinggoPanData.h"

class BingoDataManager : public OrvaneDataMono<BingoDataManager, eDataManagerType::BingoDataManager> {
public:
    const Records<BinggoPanData>& BingoDB() const { return bingoDB.Rows(); }
    /// The rows of the board whose days include the device's date; once found, it stays. Empty while there is none.
    RowRange<BinggoPanData, int64_t> CurrBingoDB();
    void ReadData(OrvaneDB& db) override;

private:
    void SetCurrentBingoDB();

    Table<&BinggoPanData::group_id, Duplicates::FirstWins> bingoDB;
    std::optional<int> currGroupID;
};
