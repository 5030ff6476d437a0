#include "features/housing/placement/PlacingPhysics2D.h"

#include "features/housing/placement/FurnitureArranger.h"
#include "ground/data/tables/housing/FurnitureATR.h"

using namespace Constants::HousingValues;
using enum HousingLayerType;

namespace {

constexpr int Movement = 31, Root = 32, Surface = 192, FirstSurface = 128; // bits of a cell in a footprint
constexpr int NoRoots = -10'000;                                           // lowest row if there are no roots

/// The row of the highest surface in the first column that has one.
int HighestSurface(const FurnitureATR& atr) {
    for (int x = 0; x < atr.width; x++)
        for (size_t at = x, y = 0; at < atr.seq.size(); at += atr.width, y++)
            if (atr.seq[at] & FirstSurface) return static_cast<int>(y);
    return 0;
}

PlacingPhysics2D::Layers LayersOf(eFurnitureLayer family) {
    switch (family) {
    case eFurnitureLayer::Rug: return {Rug};
    case eFurnitureLayer::Wall: return {Wall};
    case eFurnitureLayer::Curtain: return {Curtain};
    case eFurnitureLayer::Floor: return {BackFloor, MidFloor, FrontFloor};
    case eFurnitureLayer::Ceiling: return {Ceiling};
    }
    return {};
}

} // namespace

ATRRefinery::ATRRefinery(const FurnitureATR& atr, eFurnitureLayer layer) : width(atr.width), height(atr.height) {
    const int first = layer == eFurnitureLayer::Floor ? HighestSurface(atr) : 0;
    for (int at = 0; width > 0 && at < std::ssize(atr.seq); at++)
        if (at / width >= first) cells.push_back({atr.seq[at], at % width, at / width});
}

PlacingPhysics2D::PlacingPhysics2D(std::vector<ATRRefinery> footprints, eFurnitureLayer layer, eFurnitureType type)
    : furnitureLayer(layer), furnitureType(type), isMultiLayerFurniture(footprints.size() > 1) {
    if (!footprints.empty()) {
        width = footprints[0].width;
        height = footprints[0].height;
    }
    for (const ATRRefinery& footprint : footprints) {
        Group& group = groups.emplace_back();
        group.bounds = {0, width - 1, INT_MAX / 2, NoRoots};
        for (const auto [atr, x, y] : footprint.cells) {
            group.bounds.minY = std::min(group.bounds.minY, y);
            if (atr & Root) {
                group.roots.push_back({x, y});
                group.bounds.maxY = std::max(group.bounds.maxY, y);
            }
            if (atr & Surface) group.surfaces.push_back({x, y});
            if (atr & Movement) group.movement.push_back({static_cast<uint8_t>(atr & Movement), x, y});
        }
    }
    groups.resize(isMultiLayerFurniture ? 3 : 1);
    availableLayers = LayersOf(layer);
    if (IsPet() || isMultiLayerFurniture) availableLayers = {MidFloor};
    else if (layer == eFurnitureLayer::Floor) availableLayers = {MidFloor, BackFloor, FrontFloor};
    if (isMultiLayerFurniture) targetLayers = LayersOf(layer);
}

PlacingPhysics2D::PlacingPhysics2D(eFurnitureLayer layer, int floorWidth)
    : furnitureLayer(layer), furnitureType(eFurnitureType::LayerNode),
      isMultiLayerFurniture(layer == eFurnitureLayer::Floor), targetLayers(LayersOf(layer)), position{0, 0} {
    groups.resize(targetLayers.size());
    Resize(floorWidth);
}

PlacingPhysics2D::~PlacingPhysics2D() {
    if (IsPlaced() && !IsPet() && arrangerToUse) arrangerToUse->PutOutNode(*this);
    if (IsPlaced() && IsPet() && petArrangerToUse) petArrangerToUse->PutOutNode(*this);
    DisLinkAll();
}

void PlacingPhysics2D::Resize(int floorWidth) {
    width = floorWidth;
    height = HouseFloorHeight;
    // The rows of each layer that can carry furniture, in the columns where furniture is allowed.
    static const struct {
        HousingLayerType layer;
        int top, bottom;
    } areas[] = {{Rug, 20, 27},       {Wall, 0, 19},        {Curtain, 0, 0}, {BackFloor, 20, 20},
                 {MidFloor, 22, 22}, {FrontFloor, 26, 26}, {Ceiling, 0, 0}};
    const int left = PlaceablePlaceStartXPos, right = width - 3;
    for (const auto& [layer, top, bottom] : areas) {
        const auto at = std::ranges::find(targetLayers, layer);
        if (at == targetLayers.end()) continue;
        placeable[static_cast<int>(layer)] = CellSet::Rectangle(left, right, top, bottom);
        const bool hangs = layer == Curtain || layer == Ceiling; // furniture hangs down from these layers
        groups[at - targetLayers.begin()].bounds = {left, right, top, hangs ? height - 1 : bottom};
    }
    UpdateUnusedPlaceableList();
}

void PlacingPhysics2D::MoveTo(XY cell, HousingLayerType layer) {
    position = cell;
    if (layer == curLayerType) return;
    curLayerType = layer;
    if (!isMultiLayerFurniture) targetLayers = {layer};
}

void PlacingPhysics2D::SetArranger(Ref<FurnitureArranger> furniture, Ref<PetArranger> pets) {
    arrangerToUse = furniture;
    petArrangerToUse = pets;
}

const CellSet& PlacingPhysics2D::Of(const PerLayer& sets, HousingLayerType layer) {
    static const CellSet none;
    return layer == None ? none : sets[static_cast<int>(layer)];
}

const PlacingPhysics2D::Group& PlacingPhysics2D::GroupOf(HousingLayerType layer) const {
    return groups[!isMultiLayerFurniture || layer == BackFloor ? 0 : layer == MidFloor ? 1 : 2];
}

NodeBounds PlacingPhysics2D::GetBounds(HousingLayerType layer) const { return GroupOf(layer).bounds.Moved(position); }

CellSet PlacingPhysics2D::GetABSRoot(HousingLayerType layer) const {
    CellSet roots;
    const bool rests =
        furnitureLayer == eFurnitureLayer::Floor ? layer >= BackFloor && layer <= FrontFloor : layer == curLayerType;
    if (rests)
        for (const auto [x, y] : GroupOf(layer).roots) roots.Add({x + position.x, y + position.y});
    return roots;
}

// Placing.

bool PlacingPhysics2D::IsPlaceable(HousingLayerType layer) const {
    return arrangerToUse && arrangerToUse->IsPlaceable(*this, layer) &&
           (!IsPet() || (petArrangerToUse && petArrangerToUse->IsPlaceable(*this)));
}

void PlacingPhysics2D::PutInNode() {
    if (IsPet()) {
        layerNodePlaced = MidFloor;
        petArrangerToUse->PutInNode(*this);
    } else {
        arrangerToUse->PutInNode(*this);
        arrangerToUse->CaculateRank();
    }
    onPlaced(*this);
}

void PlacingPhysics2D::PutOutNode() {
    if (IsPet()) {
        layerNodePlaced = None;
        if (petArrangerToUse) petArrangerToUse->PutOutNode(*this);
    } else if (arrangerToUse) {
        arrangerToUse->PutOutNode(*this);
        arrangerToUse->CaculateRank();
    }
    onUnplaced(*this);
}

void PlacingPhysics2D::Place() {
    Unplace();
    layerNodePlaced = curLayerType;
    for (const HousingLayerType layer : targetLayers)
        for (const auto [x, y] : GroupOf(layer).surfaces)
            placeable[static_cast<int>(layer)].Add({x + position.x, y + position.y});
    if (furnitureType == eFurnitureType::Furniture)
        for (const auto [atr, x, y] : GroupOf(MidFloor).movement)
            movement.push_back({atr, x + position.x, y + position.y});
    UpdateUnusedPlaceableList();
}

void PlacingPhysics2D::Unplace() {
    layerNodePlaced = None;
    placeable = unused = {};
    movement.clear();
}

void PlacingPhysics2D::UpdateUnusedPlaceableList() {
    unused = placeable;
    for (const Node* child : children)
        for (const HousingLayerType layer : child->targetLayers) {
            const auto [minX, maxX, minY, maxY] = child->GetBounds(layer);
            CellSet& left = unused[static_cast<int>(layer)];
            left = left - CellSet::Rectangle(minX, maxX, minY, maxY);
        }
}

void PlacingPhysics2D::Link(Node& child) {
    if (std::ranges::count(children, &child)) return;
    children.push_back(&child);
    child.parents.push_back(this);
    UpdateUnusedPlaceableList();
}

void PlacingPhysics2D::DisLink(Node& child) {
    if (!std::erase(children, &child)) return;
    std::erase(child.parents, this);
    UpdateUnusedPlaceableList();
}

void PlacingPhysics2D::DisLinkAll() {
    while (!parents.empty()) parents.back()->DisLink(*this);
    while (!children.empty()) DisLink(*children.back());
}

void PlacingPhysics2D::Reset() {
    DisLinkAll();
    if (!IsLayer()) Unplace();
}
