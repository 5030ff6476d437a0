/*
 * Hands out the scene objects that other code creates instances of. The three slot templates come
 * from the PublicUI bundle group through Kept, which stores each one after its first successful
 * load. The player, pet and enemy prefabs go through Resources::Load on every call, and nothing is
 * stored here.
 */
#include "ground/data/tables/constants/Templates.h"

#include "engine/PerRun.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"

namespace Constants {
namespace {

PerRun<Ref<SceneObject>> hItemSlotTemplate, hPetSlotTemplate, hTokenSlotTemplate;

// `kept` is a reference to the caller's variable, so the assignment lasts beyond this call. A load
// that gives null leaves it empty, and the next call tries again.
Ref<SceneObject> Kept(Ref<SceneObject>& kept, std::string_view name) {
    if (!kept) kept = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI, name);
    return kept;
}

} // namespace

Ref<SceneObject> ItemSlotTemplate() { return Kept(*hItemSlotTemplate, "ItemSlotTemplate"); }
Ref<SceneObject> PetSlotTemplate() { return Kept(*hPetSlotTemplate, "PetSlotTemplate"); }
Ref<SceneObject> TokenSlotTemplate() { return Kept(*hTokenSlotTemplate, "TokenSlotTemplate"); }

Ref<SceneObject> GetPlayerPrefab() { return Resources::Load<SceneObject>(playerPrefabString); }
Ref<SceneObject> GetOtherPlayerPrefab() { return Resources::Load<SceneObject>(multiPlayerPrefabString); }
Ref<SceneObject> GetPetPrefab() { return Resources::Load<SceneObject>(petPrefabString); }
Ref<SceneObject> GetEnemyPrefab() { return Resources::Load<SceneObject>(enemyPrefabString); }

} // namespace Constants
