/*
 * Picks the bingo board that is running today and hands out its rows. The choice is made lazily:
 * CurrBingoDB searches only while currGroupID is empty, and ReadData empties it so that new rows
 * are searched afresh.
 */
#include "ground/data/tables/events/BingoDataManager.h"

#include "engine/DateTime.h"

TABLE_MANAGER(BingoDataManager);

void BingoDataManager::ReadData(OrvaneDB& db) {
    bingoDB.Read(db.GameDB());
    currGroupID.reset();
}

RowRange<BinggoPanData, int64_t> BingoDataManager::CurrBingoDB() {
    if (!currGroupID) SetCurrentBingoDB();
    return currGroupID ? bingoDB.All(*currGroupID) : RowRange<BinggoPanData, int64_t>({});
}

void BingoDataManager::SetCurrentBingoDB() {
    const DateTime today = DateTime::Today();
    for (const BinggoPanData& row : BingoDB())
        if (DateTime::Parse(row.start_date) <= today && today <= DateTime::Parse(row.end_date)) {
            currGroupID = row.group_id;
            return;
        }
}
