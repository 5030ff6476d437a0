#pragma once
#include "features/housing/placement/PlacingPhysics2D.h"

/// One floor of a house: what stands there, on what, and whether more can.
class FurnitureArranger : public Mortal {
public:
    using Node = PlacingPhysics2D;
    explicit FurnitureArranger(int floorWidth);
    ~FurnitureArranger();

    int Width() const { return width; }
    bool IsPlaceable(const Node& node, HousingLayerType layer) const;
    void PutInNode(Node& node);
    void PutOutNode(Node& node);
    /// Places what it can, whatever the order, and tells each that it was placed. Gives those that found no place; they
    /// stay, marked as not valid.
    std::vector<Node*> PutInNodeForInit(const std::vector<Node*>& nodes);
    void ResetFurnitures(); // only the bare floor stays
    void CaculateRank();

    bool IsContractable() const; // nothing stands in the strip that would go
    void Contract() { Resize(width - Constants::HousingValues::HouseExpansionWidth); }
    void Expand() { Resize(width + Constants::HousingValues::HouseExpansionWidth); }

    std::vector<XYATR> GetMovementATRList() const; // what the furniture makes of the floor's cells
    CellSet GetUnusedPlaceableList(HousingLayerType layer) const;

private:
    const std::vector<Node*>& On(HousingLayerType layer) const { return placed[static_cast<int>(layer)]; }
    bool IsPlaceableOn(const Node& node, HousingLayerType layer) const;
    void Resize(int newWidth);

    int width;
    std::vector<std::unique_ptr<Node>> layers;
    std::array<std::vector<Node*>, HousingLayerCount> placed; // the layer's own node first
};

/// The pets of a floor: no two stand on one cell.
class PetArranger : public Mortal {
public:
    bool IsPlaceable(const PlacingPhysics2D& pet) const;
    void PutInNode(PlacingPhysics2D& pet);
    void PutOutNode(PlacingPhysics2D& pet) { std::erase(placedPetList, &pet); }

private:
    std::vector<PlacingPhysics2D*> placedPetList;
};
