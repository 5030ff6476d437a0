#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/monsters/MonsterBookData.h"

class MonsterBookDataManager : public OrvaneDataMono<MonsterBookDataManager, eDataManagerType::MonsterBookDataManager> {
public:
    const Records<MonsterBookData>& MonsterBookDataList() const { return monsterBookDataList.Rows(); }
    /// The entries listed under a town, in table order.
    auto GetMonsterBookDataList(int mapIdx) const { return monsterBookDataList.All(mapIdx); }
    std::vector<const MonsterBookData*> GetMonsterBookDataList(MonsterBookOptionType optionType) const;
    std::vector<int> GetLeaderMapList() const;                       // the towns in table order; 0 if an entry has none
    std::vector<const struct MAPDATA*> GetLeaderMapDataList() const; // only towns that are maps
    bool UsedForMonsterBook(int itemid) const { return itemUsageDic.Find(itemid) != nullptr; }
    /// Empty if the book doesn't use this type.
    static std::string GetStringFromMonOptionType(MonsterBookOptionType optionType);
    void ReadData(OrvaneDB& db) override;

private:
    Table<&MonsterBookData::map_type, Duplicates::FirstWins> monsterBookDataList;
    Index<&MonsterBookData::need_item_id> itemUsageDic;
};
