#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/quests/TitleData.h"

class TitleDataManager : public OrvaneDataMono<TitleDataManager, eDataManagerType::TitleDataManager> {
public:
    const TitleData* GetTitleDataByID(int id) const { return titles.Find(id); }
    std::vector<const TitleData*> GetTitleDataListByType(int type) const;  // this and the next list are in table order
    std::vector<const TitleData*> GetTitleDataListById(int hundred) const; // ids from hundred * 100 on
    const Records<TitleData>& titleDataList() const { return titles.Rows(); }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&TitleData::title_id, Duplicates::FirstWins> titles;
};
