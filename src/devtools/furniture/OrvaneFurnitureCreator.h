#pragma once
#include "engine/DataAsset.h"
#include "engine/SceneObject.h"
#include "features/housing/placement/HousingFurniPrefData.h"
#include "ground/data/tables/housing/FurnitureATR.h"

class SQLDataBase;

/// Keeps what a furniture editor works on. Only one is at work at a time.
class OrvaneFurnitureCreator : public Component {
public:
    static Ref<OrvaneFurnitureCreator> Instance();

    /// False, and the object is gone, if another one is at work.
    bool Init(std::shared_ptr<SQLDataBase> furnitureDB);
    void RefreshFurnitureData();

    std::vector<std::vector<FurnitureATR>> atrGroupList; // the footprints of a piece, layer after layer
    std::vector<Ref<HousingFurniPrefData>> prefDataList;
    Ref<SceneObject> editingObject;

private:
    std::shared_ptr<SQLDataBase> furnitureDB;
};

class OrvaneFurnitureSupport : public DataAsset {};

/// Which furniture has its pictures in a sprite collection.
struct OrvaneFurnitureCollectionIndex {
    std::string name, furnitureCollectionGUID;
    std::vector<int> furnitureIDs;
    void NameFields(Fields& f);
};
