#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/items/ItemGameData.h"
#include "data/tables/items/ItemProbData.h"
#include "data/tables/items/PuzzleData.h"

/// The items, and the tables of their sockets.
class ItemDataManager : public OrvaneDataMono<ItemDataManager, eDataManagerType::ItemDataManager> {
public:
    /// Null if there is none, which is logged for an id above 0.
    const ItemGameData* GetItemData(int item_id) const;
    const Records<ItemGameData>& Items() const { return itemDataDic.Rows(); }

    // All(key) gives a socket piece's levels, and a socket's chances level by level.
    Table<&::PuzzleData::PuzzleGroupId, Duplicates::FirstWins> PuzzleData;
    Table<&::ItemProbData::Id, Duplicates::FirstWins> ItemProbData;

    void ReadData(OrvaneDB& db) override;

private:
    Table<&ItemGameData::m_nId> itemDataDic;
};
