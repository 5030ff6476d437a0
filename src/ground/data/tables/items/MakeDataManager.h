#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/items/MakeData.h"

/// The recipes, and the rewards that share their table.
class MakeDataManager : public OrvaneDataMono<MakeDataManager, eDataManagerType::MakeDataManager> {
public:
    /// The rows that are neither deleted, nor rewards for inviting or sharing, nor members of a group.
    const std::vector<const MakeData*>& GetMakeDataList() const { return availableDataList; }
    std::vector<const MakeData*> GetMakeDataListToCraft(int itemId) const; // those of them that make an item
    const MakeData* GetMakeDataToUpgrade(int id) const; // the first of those with the id; null, and logged, if none
    /// The recipe that a quest's condition names, even a deleted one; null, and logged, if none.
    const MakeData* GetMakeData_ByQuestCompleteID(int quest_complete_id) const;
    const MakeData* GetMakeData_ByDungeonRewardId(int id) const; // a dungeon's list of rewards; null if it has none
    /// What is in a box whose recipe this is, even a deleted one.
    std::vector<GiftData> GetGiftDataByMakeId(int makeId) const;
    /// Item and count of each column that has a count, whatever its package type.
    static std::vector<std::pair<int, int>> SetMaterialList(const MakeData& data);

    const std::vector<const MakeData*>& LineRewardList() const { return lineRewardList; } // by friends invited
    const MakeData* GetFacebookReward() const { return facebookReward; }

    void ReadData(OrvaneDB& db) override;

private:
    Table<&MakeData::make_id, Duplicates::FirstWins> makeDataList; // deleted ones too
    std::vector<const MakeData*> availableDataList, lineRewardList;
    const MakeData* facebookReward = nullptr;
};
