/*
 * Builds the scene objects for furniture and pets. CreateFurniture and CreatePetNode share one
 * order: Finish attaches the placement data, AddShower connects the drawing to it, MoveTo gives
 * the first position, and onFObjectCreated comes last so that listeners receive a complete object.
 * CreateEditorObject wraps an existing drawing and leaves out the move and the signal. The
 * constructor registers the system as the current instance, and BeforeHouseExit withdraws it.
 */
#include "features/housing/placement/FObjectSystem.h"

#include "engine/PerRun.h"
#include "features/housing/placement/FurniturePlacingEffect.h"
#include "features/housing/placement/GameFurnitureShower.h"
#include "features/housing/placement/GamePetShower.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/pets/PetGameData.h"

using Group = AssetBundleGroupName;

static PerRun<Ref<FObjectSystem>> instance;

FObjectSystem::FObjectSystem(const HouseFloors& floors) : floors(floors) { *instance = this; }
Ref<FObjectSystem> FObjectSystem::Instance() { return *instance; }

void FObjectSystem::BeforeHouseExit() {
    // Another system may have registered itself already; the comparison keeps this one from
    // clearing it.
    if (*instance == this) *instance = nullptr;
    if (furniturePlacingEffect) Destroy(&furniturePlacingEffect->Object());
}

// Loads the shared effect on first use. After a failed load the result is null, and the next call
// tries again.
Ref<FurniturePlacingEffect> FObjectSystem::PlacingEffect() {
    if (furniturePlacingEffect) return furniturePlacingEffect;
    const auto made = BundlePatchManager::Instance()->ResourcesLoadAndInstantiate<SceneObject>(
        Group::PublicUI, "FurniturePlacingEffect");
    furniturePlacingEffect = made ? made->Get<FurniturePlacingEffect>() : nullptr;
    if (furniturePlacingEffect) furniturePlacingEffect->Init();
    return furniturePlacingEffect;
}

// Follows next_atr_id until it is 0: if 7 links to 9 and 9 links to 0, the result holds 7 and 9.
// An atrID of 0 gives an empty list. An unknown or repeated footprint is logged and ends the
// chain, with those found so far returned; without the check for repeats, a circular chain would
// never end.
std::vector<const FurnitureATR*> FObjectSystem::GetFurnitureATRList(int atrID) {
    std::vector<const FurnitureATR*> chain;
    for (int id = atrID; id != 0; id = chain.back()->next_atr_id) {
        const FurnitureATR* next = HousingDataManager::Instance()->GetFurnitureATRByID(id);
        if (!next) return Debugs::LogError("there is no footprint " + std::to_string(id)), chain;
        if (std::ranges::count(chain, next)) return Debugs::LogError("개수가 무한대인 atr group 이 존재합니다."), chain;
        chain.push_back(next);
    }
    return chain;
}

// Has to run before MoveTo, which reads both floors and physicsComp, and before AddShower, which
// subscribes to physicsComp.
Ref<FObject> FObjectSystem::Finish(Ref<FObject> made, std::vector<ATRRefinery> footprint, eFurnitureLayer layer,
                                   eFurnitureType type) {
    made->floors = &floors;
    made->isPet = type == eFurnitureType::Pet;
    made->physicsComp = std::make_unique<PlacingPhysics2D>(std::move(footprint), layer, type);
    made->physicsComp->fObject = made;
    made->onDestoy.Add(this, [this](FObject& object) { onFObjectDestroyed(object); });
    return made;
}

template <class Shower>
static Ref<Shower> AddShower(FObject& object) {
    const auto shower = object.Object().Add<Shower>();
    shower->fObject = &object;
    object.shower = shower;
    // Placing and unplacing share one handler, so the drawing has to read the new state itself.
    const auto changed = [shower](PlacingPhysics2D&) { shower->OnFurniturePlacingStateChanged(); };
    object.physicsComp->onPlaced.Add(shower.Get(), changed);
    object.physicsComp->onUnplaced.Add(shower.Get(), changed);
    return shower;
}

Ref<FObject> FObjectSystem::CreateFurniture(int64_t seq, const FurniData& furniData, int appearanceID, XY cell,
                                            int floor, HousingLayerType layer, bool isXYMeaningCenter) {
    const std::string name = "FurniPref_" + std::to_string(appearanceID);
    const auto look = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(Group::PublicFurnitureSprites, name);
    const auto data = look ? look->Get<HousingFurniPrefData>() : nullptr;
    const eFurnitureLayer family{furniData.furni_layer};
    std::vector<ATRRefinery> footprint;
    // Without a sprite or its data the ID is 0, so the piece gets an empty footprint instead of
    // failing here.
    for (const FurnitureATR* atr : GetFurnitureATRList(data ? data->ATRID : 0)) footprint.emplace_back(*atr, family);

    const auto made = SceneObject::Create(name)->Add<FObject>();
    made->seq = seq;
    Finish(made, std::move(footprint), family, eFurnitureType{furniData.furni_type});
    const PlacingPhysics2D& node = *made->physicsComp;
    AddShower<GameFurnitureShower>(*made)->Init(look, PlacingEffect());
    // If the furniture has no available layer, the layer remains None.
    if (layer == HousingLayerType::None && !node.AvailableLayerList().empty())
        layer = node.AvailableLayerList().front();
    // A piece 5 wide and 2 high with its centre at (10, 6) gets the upper left cell (8, 5), as
    // half of 5 rounds down to 2.
    if (isXYMeaningCenter) cell = {cell.x - node.Width() / 2, cell.y - node.Height() / 2};
    made->MoveTo(cell, floor, layer);
    onFObjectCreated(*made);
    return made;
}

Ref<FObject> FObjectSystem::CreatePetNode(int64_t seq, const PetGameData& pet, XY cell, int floor,
                                          bool isXYMeaningCenter) {
    const auto made = SceneObject::Create(pet.m_strName)->Add<FObject>();
    made->seq = seq;
    constexpr int rests = 32; // bit of the footprint: only the lower of its two cells stands on something
    Finish(made, {ATRRefinery(FurnitureATR::MakeATR(1, 2, 0, {0, rests}), eFurnitureLayer::Ceiling)},
           eFurnitureLayer::Floor, eFurnitureType::Pet);
    AddShower<GamePetShower>(*made)->Init(pet);
    // With its centre at (10, 6), a pet starts at (10, 5): half its height is 1, and half its
    // width of 1 rounds down to 0.
    made->MoveTo({cell.x, cell.y - (isXYMeaningCenter ? 1 : 0)}, floor, HousingLayerType::MidFloor);
    onFObjectCreated(*made);
    return made;
}

// Adds the FObject to the drawing's own scene object. The caller still has to move it, since
// curFloor stays -1 until then.
Ref<FObject> FObjectSystem::CreateEditorObject(Ref<IFurnitureShower> shower, std::vector<ATRRefinery> footprint,
                                               eFurnitureLayer layer, eFurnitureType type) {
    const auto made = Finish(shower->Object().Add<FObject>(), std::move(footprint), layer, type);
    made->shower = shower;
    shower->fObject = made;
    return made;
}
