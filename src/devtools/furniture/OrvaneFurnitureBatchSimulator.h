#pragma once
#include "engine/SceneObject.h"
#include "features/housing/placement/FurnitureArranger.h"
#include "ground/data/tables/housing/FurnitureATR.h"
#include "ground/data/tables/housing/FurnitureAppearanceData.h"

class SQLDataBase;

/// Tries out how furniture fits on a single floor, without a house, and shows where there is room on a layer.
class OrvaneFurnitureBatchSimulator : public Component {
public:
    static Ref<OrvaneFurnitureBatchSimulator> Instance(); // the last one on which Init was called

    /// Draws the floor's cells, below a few empty rows.
    class LayerGridDrawer : public Component {
    public:
        bool ShowGrid = true;
        void SetShowingLayer(Ref<FurnitureArranger> nodeArranger, HousingLayerType layerType);
        void NameFields(Fields& f) override;
        void OnWake() override;

    private:
        void Draw();
        Ref<FurnitureArranger> nodeArranger;
        HousingLayerType layerType = HousingLayerType::None;
    };

    void Init(std::shared_ptr<SQLDataBase> furnitureDB); // a second call only changes the database
    void RefreshFurnitureData();                         // reloads the tables
    void Clear();                                        // removes all furniture
    Ref<FurnitureArranger> GetArrangingManager() const { return arrangingManager.get(); }
    void SetShowingLayer(HousingLayerType layer) { layerGridDrawer->SetShowingLayer(arrangingManager.get(), layer); }
    bool ShowGrid() const { return layerGridDrawer->ShowGrid; }
    void SetShowGrid(bool on) { layerGridDrawer->ShowGrid = on; }
    Ref<SceneObject> PlacingBase() const { return placingBase; }

    eFurnitureType FurnitureType{};
    eFurnitureLayer FurnitureLayerType{};
    std::vector<FurnitureAppearanceData> appearanceDataList;
    std::vector<std::vector<FurnitureATR>> atrGroupList; // for each piece of furniture, its footprint on each layer
    std::vector<FurnitureResourceData> resourceDataList;

private:
    void UniqueInit();
    Ref<SceneObject> CreateBase(const char* name);

    bool uniqueInitFlag = false;
    std::shared_ptr<SQLDataBase> furnitureDB;
    std::unique_ptr<FurnitureArranger> arrangingManager;
    Ref<LayerGridDrawer> layerGridDrawer;
    Ref<SceneObject> placingBase;
};

/// Draws the cells of a floor in a real house.
class FurnitureLayerATRShower : public Component {
public:
    Ref<SceneObject> floorBase;
    Ref<FurnitureArranger> atrQuery;
    int width = 0, height = 0;
    HousingLayerType showingLayer = HousingLayerType::None;

    void Init(Ref<SceneObject> floorBase, Ref<FurnitureArranger> atrQuery, int width);
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void Draw();
};
