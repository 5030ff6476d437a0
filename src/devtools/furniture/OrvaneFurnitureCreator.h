#pragma once
#include "engine/DataAsset.h"
#include "engine/SceneObject.h"
#include "features/housing/placement/HousingFurniPrefData.h"
#include "ground/data/tables/housing/FurnitureATR.h"

class SQLDataBase;

/// Holds the data of a furniture editor. Only one can be active at a time.
class OrvaneFurnitureCreator : public Component {
public:
    static Ref<OrvaneFurnitureCreator> Instance();

    /// If another one is active, this destroys its own object and returns false.
    bool Init(std::shared_ptr<SQLDataBase> furnitureDB);
    void RefreshFurnitureData();

    std::vector<std::vector<FurnitureATR>> atrGroupList; // for each piece of furniture, its footprint on each layer
    std::vector<Ref<HousingFurniPrefData>> prefDataList;
    Ref<SceneObject> editingObject;

private:
    std::shared_ptr<SQLDataBase> furnitureDB;
};

class OrvaneFurnitureSupport : public DataAsset {};

/// Lists the furniture whose pictures are in a sprite collection.
struct OrvaneFurnitureCollectionIndex {
    std::string name, furnitureCollectionGUID;
    std::vector<int> furnitureIDs;
    void NameFields(Fields& f);
};
