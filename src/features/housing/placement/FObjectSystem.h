#pragma once
#include "features/housing/placement/FObject.h"

class FurniturePlacingEffect;
struct FurniData;
struct FurnitureATR;
struct PetGameData;

/// Creates the furniture and pets of the current house.
class FObjectSystem : public Mortal {
public:
    explicit FObjectSystem(const HouseFloors& floors);
    static Ref<FObjectSystem> Instance(); // null outside a house

    /// `cell` is the furniture's upper left cell, or its centre if `isXYMeaningCenter`. Without a layer, uses the first
    /// one that the furniture can be on.
    Ref<FObject> CreateFurniture(int64_t seq, const FurniData& furniData, int appearanceID, XY cell, int floor,
                                 HousingLayerType layer, bool isXYMeaningCenter);
    Ref<FObject> CreatePetNode(int64_t seq, const PetGameData& pet, XY cell, int floor, bool isXYMeaningCenter);
    /// Creates the object for an existing drawing, in tools for arranging furniture manually.
    Ref<FObject> CreateEditorObject(Ref<IFurnitureShower> shower, std::vector<ATRRefinery> footprint,
                                    eFurnitureLayer layer, eFurnitureType type);
    Signal<FObject&> onFObjectCreated, onFObjectDestroyed;
    /// Destroys objects that all furniture shares.
    void BeforeHouseExit();

    /// The footprints that are linked together, starting with this one.
    static std::vector<const FurnitureATR*> GetFurnitureATRList(int atrID);

private:
    Ref<FObject> Finish(Ref<FObject> made, std::vector<ATRRefinery> footprint, eFurnitureLayer layer,
                        eFurnitureType type);
    Ref<FurniturePlacingEffect> PlacingEffect();
    const HouseFloors& floors;
    Ref<FurniturePlacingEffect> furniturePlacingEffect;
};
