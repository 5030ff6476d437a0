#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/LikeSeasonData.h"
#include "ground/data/tables/housing/CropsAppearanceData.h"
#include "ground/data/tables/housing/FurniData.h"
#include "ground/data/tables/housing/HouseBG.h"
#include "ground/data/tables/housing/HouseGradeData.h"
#include "ground/data/tables/housing/HouseOptionData.h"
#include "ground/data/tables/housing/HouseShopData.h"
#include "ground/data/tables/housing/HouseThemeData.h"

class HousingDataManager : public OrvaneDataMono<HousingDataManager, eDataManagerType::HousingDataManager> {
public:
    // The first row that matches, or null.
    const HouseShopData* GetHouseShopDataByID(int goodsIndex, int goodsType) const;
    const FurniData* GetFurniDataByID(int id) const { return furniDataList.Find(id); }
    const Records<FurniData>& GetFurniDataList() const { return furniDataList.Rows(); }
    const HouseOptionData* GetHouseOptionDataByID(int id) const { return houseOptionDataList.Find(id); }
    const HouseGradeData* GetHouseGradeDataByGrade(int grade) const { return houseGradeDataList.Find(grade); }
    const HouseThemeData* GetHouseThemeDataByID(int id) const { return houseThemeDataList.Find(id); }
    const HouseBG* GetHouseBGDataByID(int id) const { return houseBGDataList.Find(id); }
    const CropsAppearanceData* GetCropAppearanceDataByID(int id) const { return cropAppearanceDataList.Find(id); }
    const LikeSeasonData* GetSeasonDataByDate(DateTime nowDate) const; // strictly between its start and its end
    /// The last that the points reach, else the first.
    const HouseOptionData* GetHouseOptionDataByDecoPoint(int points) const;

    auto GetHouseBGResourceDataListByGroupID(int id) const { return houseBGResourceDataList.All(id); }

    void ReadData(OrvaneDB& db) override;

private:
    Table<&HouseShopData::goods_index, Duplicates::FirstWins> houseShopDataList;
    Table<&FurniData::furni_id, Duplicates::FirstWins> furniDataList;
    Table<&HouseOptionData::house_opt_id, Duplicates::FirstWins> houseOptionDataList; // rows by rising furni_point
    Table<&HouseGradeData::house_grade, Duplicates::FirstWins> houseGradeDataList;
    Table<&HouseThemeData::id, Duplicates::FirstWins> houseThemeDataList;
    Table<&HouseBG::id, Duplicates::FirstWins> houseBGDataList;
    Table<&HouseBGData::groupID, Duplicates::FirstWins> houseBGResourceDataList;
    Table<&CropsAppearanceData::id, Duplicates::FirstWins> cropAppearanceDataList;
    Table<&LikeSeasonData::rank_id, Duplicates::FirstWins> likeSeasonDataList;
};
