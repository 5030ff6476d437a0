#include "ground/data/tables/housing/HousingDataManager.h"

#include <algorithm>

TABLE_MANAGER(HousingDataManager);

const HouseShopData* HousingDataManager::GetHouseShopDataByID(int goodsIndex, int goodsType) const {
    for (const HouseShopData& goods : houseShopDataList.All(goodsIndex))
        if (goods.goods_type == goodsType) return &goods;
    return nullptr;
}

const LikeSeasonData* HousingDataManager::GetSeasonDataByDate(DateTime nowDate) const {
    for (const LikeSeasonData& season : likeSeasonDataList.Rows())
        if (season.Start_Date() < nowDate && nowDate < season.End_Date()) return &season;
    return nullptr;
}

const HouseOptionData* HousingDataManager::GetHouseOptionDataByDecoPoint(int points) const {
    const HouseOptionData* reached = nullptr;
    for (const HouseOptionData& row : houseOptionDataList.Rows())
        if (!reached || row.furni_point <= points) reached = &row;
    return reached;
}

void HousingDataManager::ReadData(OrvaneDB& db) {
    houseShopDataList.Read(db.GameDB());
    furniDataList.Read(db.GameDB());
    auto options = db.GameDB()->ReadSQLData<HouseOptionData>();
    std::ranges::stable_sort(options, {}, &HouseOptionData::furni_point);
    houseOptionDataList.Set(std::move(options));
    houseGradeDataList.Read(db.GameDB());
    houseThemeDataList.Read(db.ClientDB());
    houseBGDataList.Read(db.ClientDB());
    houseBGResourceDataList.Read(db.ClientDB());
    cropAppearanceDataList.Read(db.ClientDB());
    likeSeasonDataList.Read(db.GameDB());
}
