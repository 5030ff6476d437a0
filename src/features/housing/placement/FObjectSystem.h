#pragma once
#include "features/housing/placement/FObject.h"

class FurniturePlacingEffect;
struct FurniData;
struct FurnitureATR;
struct PetGameData;

/// Makes the furniture and pets of the house that is shown.
class FObjectSystem : public Mortal {
public:
    explicit FObjectSystem(const HouseFloors& floors);
    static Ref<FObjectSystem> Instance(); // absent outside a house

    /// Without a layer it starts on the first that it may stand on. The cell is its upper left one, or its middle.
    Ref<FObject> CreateFurniture(int64_t seq, const FurniData& furniData, int appearanceID, XY cell, int floor,
                                 HousingLayerType layer, bool isXYMeaningCenter);
    Ref<FObject> CreatePetNode(int64_t seq, const PetGameData& pet, XY cell, int floor, bool isXYMeaningCenter);
    /// Around a drawing that stands there already; for whoever arranges furniture by hand.
    Ref<FObject> CreateEditorObject(Ref<IFurnitureShower> shower, std::vector<ATRRefinery> footprint,
                                    eFurnitureLayer layer, eFurnitureType type);
    Signal<FObject&> onFObjectCreated, onFObjectDestroyed;
    /// Ends what it shares between them.
    void BeforeHouseExit();

    /// The chain of footprints that begins with this one.
    static std::vector<const FurnitureATR*> GetFurnitureATRList(int atrID);

private:
    Ref<FObject> Finish(Ref<FObject> made, std::vector<ATRRefinery> footprint, eFurnitureLayer layer,
                        eFurnitureType type);
    Ref<FurniturePlacingEffect> PlacingEffect();
    const HouseFloors& floors;
    Ref<FurniturePlacingEffect> furniturePlacingEffect;
};
