#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/items/MakeData.h"

/// The recipes, and the rewards in the same table.
class MakeDataManager : public OrvaneDataMono<MakeDataManager, eDataManagerType::MakeDataManager> {
public:
    /// All rows except deleted ones, rewards for inviting or sharing, and members of groups.
    const std::vector<const MakeData*>& GetMakeDataList() const { return availableDataList; }
    std::vector<const MakeData*> GetMakeDataListToCraft(int itemId) const; // the recipes that make this item
    /// The first row of GetMakeDataList with this id; null if there is none, which is logged.
    const MakeData* GetMakeDataToUpgrade(int id) const;
    /// The recipe that a quest's condition refers to, even if it was deleted. Null if there is none, which is logged.
    const MakeData* GetMakeData_ByQuestCompleteID(int quest_complete_id) const;
    /// List of a dungeon's main rewards; null if there is none.
    const MakeData* GetMakeData_ByDungeonRewardId(int id) const;
    /// The contents of a box, as listed in the row with this id, even if the row was deleted.
    std::vector<GiftData> GetGiftDataByMakeId(int makeId) const;
    /// Item and count for each column with a count, whatever its package type.
    static std::vector<std::pair<int, int>> SetMaterialList(const MakeData& data);

    const std::vector<const MakeData*>& LineRewardList() const { return lineRewardList; } // by friends invited
    const MakeData* GetFacebookReward() const { return facebookReward; }

    void ReadData(OrvaneDB& db) override;

private:
    Table<&MakeData::make_id, Duplicates::FirstWins> makeDataList; // includes deleted rows
    std::vector<const MakeData*> availableDataList, lineRewardList;
    const MakeData* facebookReward = nullptr;
};
