#include "ground/data/tables/housing/HousingDataManager.h"

#include "ground/core/time/ServerTime.h"

#include <algorithm>

TABLE_MANAGER(HousingDataManager);

static std::vector<const FurniData*> Those(const Records<FurniData>& all, int FurniData::*field, int value) {
    std::vector<const FurniData*> found;
    for (const FurniData& each : all)
        if (each.*field == value) found.push_back(&each);
    return found;
}

std::vector<const FurniData*> HousingDataManager::GetFurniListByLayer(int layer) const {
    return Those(GetAllFurniList(), &FurniData::furni_layer, layer);
}

std::vector<const FurniData*> HousingDataManager::GetFurniListByGroupId(int groupId) const {
    return Those(GetAllFurniList(), &FurniData::m_group_id, groupId);
}

const HouseShopData* HousingDataManager::GetHouseShopDataByID(int goodsIndex, int goodsType) const {
    for (const HouseShopData& goods : houseShopDataList.All(goodsIndex))
        if (goods.goods_type == goodsType) return &goods;
    return nullptr;
}

const HouseShopData* HousingDataManager::GetHouseGoods() const {
    const auto& all = GetHouseShopDataList();
    const auto found = std::ranges::find(all, HouseShopData::TheHouse, &HouseShopData::goods_type);
    return found == all.end() ? nullptr : found;
}

const std::vector<const HouseShopData*>& HousingDataManager::GetNowBuyableGoodsList(int mapIndex) {
    const DateTime now = ServerTime();
    if (now.Date() == lastFilteredTime.Date() && mapIndex == mapIndexWhenlastFiltered) return nowBuyableGoodsList;
    lastFilteredTime = now;
    mapIndexWhenlastFiltered = mapIndex;
    nowBuyableGoodsList.clear();
    for (const HouseShopData& goods : GetHouseShopDataList())
        if (goods.sell_map_index == mapIndex && goods.goods_type != HouseShopData::TheHouse &&
            goods.Start_Time() < now && now < goods.End_Time())
            nowBuyableGoodsList.push_back(&goods);
    return nowBuyableGoodsList;
}

const LikeSeasonData* HousingDataManager::GetSeasonDataByDate(DateTime nowDate) const {
    for (const LikeSeasonData& season : likeSeasonDataList.Rows())
        if (season.Start_Date() < nowDate && nowDate < season.End_Date()) return &season;
    return nullptr;
}

const HouseOptionData* HousingDataManager::GetHouseOptionDataByDecoPoint(int decoPoint,
                                                                         const HouseOptionData** next) const {
    const auto& all = houseOptionDataList.Rows();
    const HouseOptionData* above = std::ranges::upper_bound(all, decoPoint, {}, &HouseOptionData::furni_point);
    if (above == all.begin() && !all.empty()) above++;
    if (next) *next = above == all.end() ? nullptr : above;
    return all.empty() ? nullptr : above - 1;
}

// Reading.

template <class Row>
static Records<Row> Sorted(const std::shared_ptr<SQLDataBase>& db, int Row::*key) {
    auto rows = db->ReadSQLData<Row>();
    std::ranges::stable_sort(rows, {}, key);
    return rows;
}

void HousingDataManager::ReadData(OrvaneDB& db) {
    houseShopDataList.Read(db.GameDB());
    furniDataList.Read(db.GameDB());
    houseOptionDataList.Set(Sorted(db.GameDB(), &HouseOptionData::furni_point));
    houseGradeDataList.Read(db.GameDB());
    houseThemeDataList.Set(Sorted(db.ClientDB(), &HouseThemeData::id));
    houseBGDataList.Set(Sorted(db.ClientDB(), &HouseBG::id));
    houseBGResourceDataList.Read(db.ClientDB());
    yardThemeDataList.Read(db.ClientDB());
    furnitureATRDataList.Read(db.ClientDB());
    furnitureAppearanceDataList.Read(db.ClientDB());
    furnitureResourceDataList.Read(db.ClientDB());
    cropAppearanceDataList.Read(db.ClientDB());
    likeSeasonDataList.Read(db.GameDB());
}
