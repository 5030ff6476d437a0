#include "ground/data/tables/items/MakeDataManager.h"

#include "ground/core/Debugs.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/items/GiftNames.h"

#include <map>

TABLE_MANAGER(MakeDataManager);

namespace {

bool IsLive(const MakeData& row, MakeData::Kind kind) { return row.deleted != 1 && row.make_type == kind; }

bool IsAvailable(const MakeData& row) {
    return row.deleted != 1 && row.make_type != MakeData::InviteReward && row.make_type != MakeData::ShareReward &&
           row.make_type != MakeData::GroupMember;
}

MakeData::MaterialInfo GroupMaterial(const std::vector<const MakeData*>& members, int imageID) {
    std::vector<int> itemIDs;
    for (const MakeData* member : members) itemIDs.push_back(member->item_id_0);
    return {std::move(itemIDs), 1, imageID, members.empty() ? 0 : members.front()->make_name_id};
}

void FillMaterialInfos(Records<MakeData>& rows) {
    std::map<int, std::vector<const MakeData*>> groups;
    for (const MakeData& row : rows)
        if (IsLive(row, MakeData::GroupMember)) groups[row.quest_complete_id].push_back(&row);
    for (MakeData& row : rows) {
        if (!IsAvailable(row)) continue;
        for (const auto& column : row.GetMatColumnInfoEnumerator()) {
            if (!column.IsColumnValid()) continue;
            row.materialInfos.push_back(column.UseGroupMaterialPool()
                                            ? GroupMaterial(groups[column.itemID], column.size)
                                            : MakeData::MaterialInfo(column.itemID, column.size, row.make_name_id));
        }
    }
}

} // namespace

void MakeDataManager::ReadData(OrvaneDB& db) {
    Records<MakeData> rows = MakeData::Read(*db.GameDB());
    FillMaterialInfos(rows);
    makeDataList.Set(std::move(rows));

    availableDataList.clear();
    lineRewardList.clear();
    facebookReward = nullptr;
    for (const MakeData& row : makeDataList.Rows()) {
        if (IsAvailable(row)) availableDataList.push_back(&row);
        else if (IsLive(row, MakeData::InviteReward)) lineRewardList.push_back(&row);
        else if (IsLive(row, MakeData::ShareReward)) facebookReward = &row;
    }
    std::ranges::stable_sort(lineRewardList, {}, &MakeData::quest_complete_id);
}

std::vector<GiftData> MakeDataManager::GetGiftDataByMakeId(int makeId) const {
    const MakeData* row = makeDataList.Find(makeId);
    std::vector<GiftData> gifts = row ? row->ToGiftDataList() : std::vector<GiftData>();
    std::erase_if(gifts, [](const GiftData& gift) { return gift.gift_type == 0; });
    return gifts;
}

std::vector<const MakeData*> MakeDataManager::GetMakeDataListToCraft(int itemId) const {
    std::vector<const MakeData*> recipes = availableDataList;
    std::erase_if(recipes, [itemId](const MakeData* row) {
        return row->object_id != itemId || !CommonUtil::ItemOf(GiftData(row->object_type, row->object_id, 1));
    });
    return recipes;
}

const MakeData* MakeDataManager::GetMakeDataToUpgrade(int id) const {
    for (const MakeData& row : makeDataList.All(id))
        if (IsAvailable(row)) return &row;
    Debugs::LogErrorFormat("Cannot find make data. {0}", id);
    return nullptr;
}

const MakeData* MakeDataManager::GetMakeData_ByDungeonRewardId(int id) const {
    for (const MakeData& row : makeDataList.All(id))
        if (row.make_type == MakeData::DungeonReward) return &row;
    return nullptr;
}

const MakeData* MakeDataManager::GetMakeData_ByQuestCompleteID(int quest_complete_id) const {
    for (const MakeData& row : makeDataList.Rows())
        if (row.quest_complete_id == quest_complete_id && row.make_type == MakeData::Recipe) return &row;
    Debugs::LogErrorFormat("Cannot find make data. {0}", quest_complete_id);
    return nullptr;
}

std::vector<std::pair<int, int>> MakeDataManager::SetMaterialList(const MakeData& data) {
    std::vector<std::pair<int, int>> materials;
    for (const auto& column : data.GetMatColumnInfoEnumerator())
        if (column.size > 0) materials.emplace_back(column.itemID, column.size);
    return materials;
}
