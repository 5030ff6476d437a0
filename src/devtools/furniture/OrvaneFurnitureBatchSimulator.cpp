/*
 * Provides a floor without a house: an arranger that tracks the furniture, a grid that shows its
 * free cells, and the furniture tables grouped for use. Init has to come first, because it
 * supplies the database and creates the arranger and the grid that the other methods use without
 * checking. The grid classes register with the overlay when they wake, but draw nothing until they
 * have been given an arranger or a floor.
 */
#include "devtools/furniture/OrvaneFurnitureBatchSimulator.h"

#include "devtools/bench/Overlay.h"
#include "devtools/furniture/FloorGrid.h"
#include "engine/Fields.h"
#include "ground/data/db/SQLDataBase.h"

using LayerGridDrawer = OrvaneFurnitureBatchSimulator::LayerGridDrawer;

COMPONENT(OrvaneFurnitureBatchSimulator);
COMPONENT(LayerGridDrawer);
COMPONENT(FurnitureLayerATRShower);

static constexpr int FloorWidth = 40, RowsAboveTheFloor = 4;

// The floor.

static PerRun<Ref<OrvaneFurnitureBatchSimulator>> currentSimulator;
Ref<OrvaneFurnitureBatchSimulator> OrvaneFurnitureBatchSimulator::Instance() { return *currentSimulator; }

void OrvaneFurnitureBatchSimulator::Init(std::shared_ptr<SQLDataBase> db) {
    *currentSimulator = this;
    furnitureDB = std::move(db);
    Object().name = "Furniture Batch Simulator";
    UniqueInit();
}

void OrvaneFurnitureBatchSimulator::UniqueInit() {
    // Runs once per object. A second pass would replace the arranger, along with the furniture
    // placed in it, and add another pair of child objects.
    if (std::exchange(uniqueInitFlag, true)) return;
    FurnitureType = eFurnitureType::Furniture;
    FurnitureLayerType = eFurnitureLayer::Floor;
    arrangingManager = std::make_unique<FurnitureArranger>(FloorWidth);
    layerGridDrawer = CreateBase("GridDrawer")->Add<LayerGridDrawer>();
    placingBase = CreateBase("PlacingBase");
}

Ref<SceneObject> OrvaneFurnitureBatchSimulator::CreateBase(const char* name) {
    const auto base = SceneObject::Create(name, &Object());
    // Four rows of 0.16 put the base 0.64 units below the object. The grid and the placing base
    // share this offset, so they stay aligned.
    base->SetLocalPosition({0, -RowsAboveTheFloor * FloorCell.y, 0});
    return base;
}

void OrvaneFurnitureBatchSimulator::Clear() { arrangingManager->ResetFurnitures(); }

// The tables.

/// Groups the rows into chains. Each chain starts with the lowest remaining id and follows next_atr_id until that is 0
/// or there is no such row.
static std::vector<std::vector<FurnitureATR>> GroupByNext(std::vector<FurnitureATR> rows) {
    std::ranges::stable_sort(rows, {}, &FurnitureATR::id);
    std::vector<std::vector<FurnitureATR>> groups;
    while (!rows.empty()) {
        auto& chain = groups.emplace_back();
        const auto isIn = [&](int id) { return std::ranges::count(chain, id, &FurnitureATR::id) > 0; };
        // The isIn check ends a chain that leads back to itself, such as 1 to 2 to 1. The chain is
        // empty at first, so each pass takes at least one row and the outer loop ends.
        for (auto next = rows.begin(); next != rows.end() && !isIn(next->id);) {
            chain.push_back(*next);
            const int nextId = next->next_atr_id;
            next = nextId == 0 ? rows.end() : std::ranges::find(rows, nextId, &FurnitureATR::id);
        }
        // Erased only after the chain is complete, since `next` points into rows until then.
        std::erase_if(rows, [&](const FurnitureATR& each) { return isIn(each.id); });
    }
    return groups;
}

void OrvaneFurnitureBatchSimulator::RefreshFurnitureData() {
    appearanceDataList = furnitureDB->ReadDataList<FurnitureAppearanceData>("FurnitureAppearanceData");
    atrGroupList.clear();
    atrGroupList = GroupByNext(furnitureDB->ReadDataList<FurnitureATR>("FurnitureATR"));
    resourceDataList = furnitureDB->ReadDataList<FurnitureResourceData>("FurnitureResourceData");
}

// The two classes that draw the grid.

void LayerGridDrawer::NameFields(Fields& f) {
    f("ShowGrid", ShowGrid);
    f("layerType", layerType);
}

void LayerGridDrawer::OnWake() { Overlay::Instance()->OnDraw.Add(this, &LayerGridDrawer::Draw); }

void LayerGridDrawer::SetShowingLayer(Ref<FurnitureArranger> arranger, HousingLayerType layer) {
    nodeArranger = arranger;
    layerType = layer;
}

void LayerGridDrawer::Draw() {
    // The object's own position is the upper left corner of the grid, and the number of columns
    // always comes from the arranger.
    if (nodeArranger && ShowGrid) DrawFloorGrid(Object(), nodeArranger->Width(), FloorRows, nodeArranger, layerType);
}

void FurnitureLayerATRShower::NameFields(Fields& f) { f("showingLayer", showingLayer); }

void FurnitureLayerATRShower::OnWake() { Overlay::Instance()->OnDraw.Add(this, &FurnitureLayerATRShower::Draw); }

void FurnitureLayerATRShower::Init(Ref<SceneObject> base, Ref<FurnitureArranger> query, int columns) {
    floorBase = base;
    atrQuery = query;
    width = columns;
    height = FloorRows;
    // Init resets the layer, so a layer has to be chosen afterwards; until then the grid appears
    // without marked cells.
    showingLayer = HousingLayerType::None;
}

void FurnitureLayerATRShower::Draw() {
    if (floorBase) DrawFloorGrid(*floorBase, width, height, atrQuery, showingLayer);
}
