#include "features/housing/placement/HousingGridShower.h"

#include "engine/Layers.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/housing/placement/IFurnitureShower.h"
#include "ground/data/tables/constants/HousingValues.h"

using Constants::HousingValues::CellHeight, Constants::HousingValues::CellWidth;

static constexpr float LineWidth = 0.008f;
// In front of the dragged piece, so that the grid's colours tint it.
static constexpr int GridOrder = IFurnitureShower::PlacingOrder + Constants::HousingValues::FloorSortingOrderOffset;
static constexpr Color LineColor{1, 1, 1, 0.3f};
static constexpr char Plain[] = "c_window_75";

HousingGridShower::HousingGridShower(Ref<SceneObject> floorRoot)
    : gridShower(SceneObject::Create("gridShower", floorRoot)) {
    gridShower->layer = Layers::ByName("3DObjects");
    gridShower->SetLocalPosition({0, 0, -2});
}
HousingGridShower::~HousingGridShower() { Destroy(gridShower); }

void HousingGridShower::SetParent(Ref<SceneObject> floorRoot) { gridShower->SetParent(floorRoot, false); }

static Ref<Kit2dSlicedSprite> Box(SceneObject& parent, int order, Color color) {
    const auto object = SceneObject::Create("box", &parent);
    object->layer = parent.layer;
    const auto box = object->Add<Kit2dSlicedSprite>();
    box->SetSprite(Plain);
    box->SetBorder({});
    box->SetAnchor(SpriteAnchor::UpperLeft);
    box->SetColor(color);
    box->sortingOrder = order;
    return box;
}

static void Place(const Kit2dSlicedSprite& box, float x, float y) { box.Object().SetLocalPosition({x, y, -10}); }

void HousingGridShower::Grid::SetDimension(const CellRun& newRun, Color color) {
    object->SetActive(true);
    object->SetLocalPosition(
        {CellWidth * static_cast<float>(newRun.start.x), -CellHeight * static_cast<float>(newRun.start.y), 0});
    area->SetColor(color);
    isUsed = true;
    if (std::exchange(run, newRun).length == newRun.length) return;
    const float width = CellWidth * static_cast<float>(run.length);
    area->SetDimensions(Vector2{width, CellHeight} * PixelsPerUnit);
    // The upper and lower edges, then one line between each pair of cells.
    const size_t count = static_cast<size_t>(run.length) + 3;
    while (lines.size() < count) lines.push_back(Box(*object, GridOrder + 1, LineColor));
    for (size_t i = 0; i < lines.size(); i++) {
        lines[i]->Object().SetActive(i < count);
        const bool isEdge = i < 2;
        lines[i]->SetDimensions((isEdge ? Vector2{width, LineWidth} : Vector2{LineWidth, CellHeight}) * PixelsPerUnit);
        Place(*lines[i], isEdge ? 0 : CellWidth * static_cast<float>(i - 2), i == 1 ? -CellHeight : 0);
    }
}

HousingGridShower::Grid& HousingGridShower::FindGrid(XY start) {
    for (Grid& grid : grids)
        if (!grid.isUsed && grid.object->ActiveSelf() && grid.run.start == start) return grid;
    for (Grid& grid : grids)
        if (!grid.isUsed && !grid.object->ActiveSelf()) return grid;
    const auto object = SceneObject::Create("grid", gridShower);
    object->layer = gridShower->layer;
    Grid& made = grids.emplace_back(Grid{object, Box(*object, GridOrder, {}), {}, {}, false});
    Place(*made.area, 0, 0);
    return made;
}

void HousingGridShower::Show(const std::vector<DataToShow>& dataList) {
    for (Grid& grid : grids) grid.isUsed = false;
    for (const auto& [cells, color] : dataList)
        for (const CellRun& run : cells.Runs()) FindGrid(run.start).SetDimension(run, color);
    for (const Grid& grid : grids)
        if (!grid.isUsed) grid.object->SetActive(false);
}
