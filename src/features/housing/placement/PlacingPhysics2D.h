#pragma once
#include "engine/Signal.h"
#include "features/housing/placement/CellSet.h"
#include "game/world/grid/XYATR.h"
#include "ground/data/tables/housing/HousingLayers.h"

#include <array>

class FObject;
class FurnitureArranger;
class PetArranger;
struct FurnitureATR;

/// The cells of a footprint that matter for placement. For furniture on the floor, the rows above its highest surface
/// are left out.
struct ATRRefinery {
    ATRRefinery(const FurnitureATR& atr, eFurnitureLayer layer);
    int width, height;
    std::vector<XYATR> cells;
};

/// A range of cells, including both ends. If a piece has no base, its range is empty and overlaps nothing.
struct NodeBounds {
    int minX = 0, maxX = 0, minY = 0, maxY = 0;
    bool Overlaps(const NodeBounds& b) const {
        return maxX >= b.minX && b.maxX >= minX && maxY >= b.minY && b.maxY >= minY;
    }
    NodeBounds Moved(XY by) const { return {minX + by.x, maxX + by.x, minY + by.y, maxY + by.y}; }
};

/*
Where something is in a house, what it stands on, and what stands on it: plain data without a scene. Each piece of
furniture, each pet, and each layer of a floor (which carries everything else) has one of these objects.

Placed pieces are in the arranger of their floor. To move a placed piece, remove it from the arranger, call MoveTo,
check IsPlaceable, and put it in again. A piece that extends across the three floor layers has a footprint for each of
them.
*/
class PlacingPhysics2D {
public:
    using Node = PlacingPhysics2D;
    PlacingPhysics2D(std::vector<ATRRefinery> groups, eFurnitureLayer layer, eFurnitureType type);
    PlacingPhysics2D(eFurnitureLayer layer, int floorWidth); // creates a layer of a floor
    ~PlacingPhysics2D();
    PlacingPhysics2D(const PlacingPhysics2D&) = delete;

    const eFurnitureLayer furnitureLayer;
    const eFurnitureType furnitureType;
    const bool isMultiLayerFurniture;
    Ref<FObject> fObject;
    int Width() const { return width; }
    int Height() const { return height; }
    bool IsLayer() const { return furnitureType == eFurnitureType::LayerNode; }
    bool IsPet() const { return furnitureType == eFurnitureType::Pet; }

    void MoveTo(XY cell, HousingLayerType layer); // cell: the piece's upper left cell
    XY Position() const { return position; }
    HousingLayerType CurLayerType() const { return curLayerType; }
    void SetArranger(Ref<FurnitureArranger> furniture, Ref<PetArranger> pets);

    using Layers = std::vector<HousingLayerType>;
    const Layers& AvailableLayerList() const { return availableLayers; } // layers on which the piece can be placed
    const Layers& TargetLayerList() const { return targetLayers; }       // layers that the piece occupies
    NodeBounds GetBounds(HousingLayerType layer) const;

    bool IsPlaceable(HousingLayerType layer) const;
    // whether the piece can be removed: nothing stands on it
    bool IsUnplaceable() const { return IsPet() || children.empty(); }
    void PutInNode();
    void PutOutNode();
    Signal<PlacingPhysics2D&> onPlaced, onUnplaced;
    HousingLayerType LayerNodePlaced() const { return layerNodePlaced; } // None if the piece isn't placed
    bool IsPlaced() const { return layerNodePlaced != HousingLayerType::None; }
    bool IsValid = true; // false if the piece didn't fit when the house was loaded

    // The piece's cells on a layer: its base, those that others can stand on, and which of those are free.

    CellSet GetABSRoot(HousingLayerType layer) const;
    const CellSet& GetABSPlaceablePlaceList(HousingLayerType layer) const { return Of(placeable, layer); }
    const CellSet& GetABSUnusedPlaceableList(HousingLayerType layer) const { return Of(unused, layer); }
    const std::vector<XYATR>& GetABSMovementATRList() const { return movement; } // cells where characters can walk

    const std::vector<Node*>& Parents() const { return parents; } // the pieces that this one stands on
    bool HasChildren() const { return !children.empty(); }

    // Draw order. rank: pieces below this one, counted from the last multi-layer piece; multiLayerRank: multi-layer
    // pieces up to and including this one.
    int rank = 0, multiLayerRank = 0;

private:
    friend class FurnitureArranger;
    struct Group {
        std::vector<XY> roots, surfaces;
        std::vector<XYATR> movement;
        NodeBounds bounds;
    };
    using PerLayer = std::array<CellSet, HousingLayerCount>;
    static const CellSet& Of(const PerLayer& sets, HousingLayerType layer);
    const Group& GroupOf(HousingLayerType layer) const;

    void Place();
    void Unplace();
    void Link(Node& child);
    void DisLink(Node& child);
    void DisLinkAll();
    void UpdateUnusedPlaceableList();
    void Reset();
    void Resize(int floorWidth); // only for layers

    int width = 0, height = 0;
    std::vector<Group> groups;
    Layers availableLayers, targetLayers;
    XY position{-1, -1};
    HousingLayerType curLayerType = HousingLayerType::None, layerNodePlaced = HousingLayerType::None;
    PerLayer placeable, unused;
    std::vector<XYATR> movement;
    std::vector<Node*> parents, children;
    int parentsCount = 0; // used while calculating ranks
    Ref<FurnitureArranger> arrangerToUse;
    Ref<PetArranger> petArrangerToUse;
};
