#pragma once
#include "features/housing/placement/PlacingPhysics2D.h"

/// One floor of a house: which furniture it has, what each piece stands on, and whether another one fits.
class FurnitureArranger : public Mortal {
public:
    using Node = PlacingPhysics2D;
    explicit FurnitureArranger(int floorWidth);
    ~FurnitureArranger();

    int Width() const { return width; }
    bool IsPlaceable(const Node& node, HousingLayerType layer) const;
    void PutInNode(Node& node);
    void PutOutNode(Node& node);
    /// Places as many pieces as possible, whatever their order, and raises onPlaced for each. Returns the pieces that
    /// don't fit; these aren't removed, but marked as invalid.
    std::vector<Node*> PutInNodeForInit(const std::vector<Node*>& nodes);
    void ResetFurnitures(); // removes everything from the floor
    void CaculateRank();

    bool IsContractable() const; // whether the cells that a narrower floor would lose are empty
    void Contract() { Resize(width - Constants::HousingValues::HouseExpansionWidth); }
    void Expand() { Resize(width + Constants::HousingValues::HouseExpansionWidth); }

    std::vector<XYATR> GetMovementATRList() const; // how the furniture changes where characters can walk
    CellSet GetUnusedPlaceableList(HousingLayerType layer) const;

private:
    const std::vector<Node*>& On(HousingLayerType layer) const { return placed[static_cast<int>(layer)]; }
    bool IsPlaceableOn(const Node& node, HousingLayerType layer) const;
    void Resize(int newWidth);

    int width;
    std::vector<std::unique_ptr<Node>> layers;
    std::array<std::vector<Node*>, HousingLayerCount> placed; // the first entry is the layer itself
};

/// The pets on a floor. Two pets can't share a cell.
class PetArranger : public Mortal {
public:
    bool IsPlaceable(const PlacingPhysics2D& pet) const;
    void PutInNode(PlacingPhysics2D& pet);
    void PutOutNode(PlacingPhysics2D& pet) { std::erase(placedPetList, &pet); }

private:
    std::vector<PlacingPhysics2D*> placedPetList;
};
