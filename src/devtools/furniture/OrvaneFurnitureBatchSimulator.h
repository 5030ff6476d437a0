#pragma once
#include "engine/SceneObject.h"
#include "features/housing/placement/FurnitureArranger.h"
#include "ground/data/tables/housing/FurnitureATR.h"
#include "ground/data/tables/housing/FurnitureAppearanceData.h"

class SQLDataBase;

/// Tries how furniture fits on one floor, outside any house, and shows where on a layer there is room.
class OrvaneFurnitureBatchSimulator : public Component {
public:
    static Ref<OrvaneFurnitureBatchSimulator> Instance(); // the one that was initialised last

    /// Draws the floor's cells, below the first rows.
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

    void Init(std::shared_ptr<SQLDataBase> furnitureDB); // again: only another data base
    void RefreshFurnitureData();                         // from the data base
    void Clear();                                        // takes all furniture off the floor
    Ref<FurnitureArranger> GetArrangingManager() const { return arrangingManager.get(); }
    void SetShowingLayer(HousingLayerType layer) { layerGridDrawer->SetShowingLayer(arrangingManager.get(), layer); }
    bool ShowGrid() const { return layerGridDrawer->ShowGrid; }
    void SetShowGrid(bool on) { layerGridDrawer->ShowGrid = on; }
    Ref<SceneObject> PlacingBase() const { return placingBase; }

    eFurnitureType FurnitureType{};
    eFurnitureLayer FurnitureLayerType{};
    std::vector<FurnitureAppearanceData> appearanceDataList;
    std::vector<std::vector<FurnitureATR>> atrGroupList; // the footprints of a piece, layer after layer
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

/// The same drawing for a floor of a real house.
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
