#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/events/LikeSeasonData.h"
#include "ground/data/tables/housing/CropsAppearanceData.h"
#include "ground/data/tables/housing/FurniData.h"
#include "ground/data/tables/housing/FurnitureATR.h"
#include "ground/data/tables/housing/FurnitureAppearanceData.h"
#include "ground/data/tables/housing/HouseBG.h"
#include "ground/data/tables/housing/HouseGradeData.h"
#include "ground/data/tables/housing/HouseOptionData.h"
#include "ground/data/tables/housing/HouseShopData.h"
#include "ground/data/tables/housing/HouseThemeData.h"
#include "ground/data/tables/housing/YardThemeData.h"

/// The tables for houses and furniture.
class HousingDataManager : public OrvaneDataMono<HousingDataManager, eDataManagerType::HousingDataManager> {
public:
    // Look-ups return the first matching row, or null. Lists are in table order.

    const FurniData* GetFurniDataByID(int id) const { return furniDataList.Find(id); }
    const Records<FurniData>& GetAllFurniList() const { return furniDataList.Rows(); }
    std::vector<const FurniData*> GetFurniListByLayer(int layer) const;
    std::vector<const FurniData*> GetFurniListByGroupId(int groupId) const;

    const FurnitureATR* GetFurnitureATRByID(int id) const { return furnitureATRDataList.Find(id); }
    const FurnitureAppearanceData* GetFurnitureDataByID(int id) const { return furnitureAppearanceDataList.Find(id); }
    const FurnitureResourceData* GetFurnitureResourceDataByID(int id) const {
        return furnitureResourceDataList.Find(id);
    }

    const HouseShopData* GetHouseShopDataByID(int goodsIndex, int goodsType) const;
    const Records<HouseShopData>& GetHouseShopDataList() const { return houseShopDataList.Rows(); }
    const HouseShopData* GetHouseGoods() const; // the product that is the house itself
    /// What the shop of a map sells now, except for the house itself. The list is updated when the day or the map
    /// changes.
    const std::vector<const HouseShopData*>& GetNowBuyableGoodsList(int mapIndex);

    const HouseGradeData* GetHouseGradeDataByGrade(int grade) const { return houseGradeDataList.Find(grade); }
    const HouseOptionData* GetHouseOptionDataByID(int id) const { return houseOptionDataList.Find(id); }
    /// The last row that the points are enough for; if there is none, the first row. `next` gets the row after it, or
    /// null.
    const HouseOptionData* GetHouseOptionDataByDecoPoint(int decoPoint, const HouseOptionData** next = nullptr) const;

    const HouseThemeData* GetHouseThemeDataByID(int id) const { return houseThemeDataList.Find(id); }
    const Records<HouseThemeData>& GetHouseSkinDataList() const { return houseThemeDataList.Rows(); } // by id
    const HouseBG* GetHouseBGDataByID(int id) const { return houseBGDataList.Find(id); }
    const Records<HouseBG>& GetBGSkinDataList() const { return houseBGDataList.Rows(); } // by id
    auto GetHouseBGResourceDataListByGroupID(int id) const { return houseBGResourceDataList.All(id); }
    const YardThemeData* GetYardThemeDataByID(int id) const { return yardThemeDataList.Find(id); }
    const CropsAppearanceData* GetCropAppearanceDataByID(int id) const { return cropAppearanceDataList.Find(id); }
    const LikeSeasonData* GetSeasonDataByDate(DateTime nowDate) const; // null at exactly the start or end of a season

    void ReadData(OrvaneDB& db) override;

private:
    Table<&HouseShopData::goods_index, Duplicates::FirstWins> houseShopDataList;
    Table<&FurniData::furni_id, Duplicates::FirstWins> furniDataList;
    Table<&HouseOptionData::house_opt_id, Duplicates::FirstWins> houseOptionDataList; // rows by ascending furni_point
    Table<&HouseGradeData::house_grade, Duplicates::FirstWins> houseGradeDataList;
    Table<&HouseThemeData::id, Duplicates::FirstWins> houseThemeDataList;
    Table<&HouseBG::id, Duplicates::FirstWins> houseBGDataList;
    Table<&HouseBGData::groupID, Duplicates::FirstWins> houseBGResourceDataList;
    Table<&YardThemeData::id, Duplicates::FirstWins> yardThemeDataList;
    Table<&FurnitureATR::id, Duplicates::FirstWins> furnitureATRDataList;
    Table<&FurnitureAppearanceData::id, Duplicates::FirstWins> furnitureAppearanceDataList;
    Table<&FurnitureResourceData::id, Duplicates::FirstWins> furnitureResourceDataList;
    Table<&CropsAppearanceData::id, Duplicates::FirstWins> cropAppearanceDataList;
    Table<&LikeSeasonData::rank_id, Duplicates::FirstWins> likeSeasonDataList;

    std::vector<const HouseShopData*> nowBuyableGoodsList;
    DateTime lastFilteredTime;
    int mapIndexWhenlastFiltered = -1;
};
