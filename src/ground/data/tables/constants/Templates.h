#pragma once
#include "engine/Ref.h"

class SceneObject;

/// Templates that several features create instances of.
namespace Constants {

// From the downloaded bundles: null until those are loaded.
Ref<SceneObject> ItemSlotTemplate();
Ref<SceneObject> PetSlotTemplate();
Ref<SceneObject> TokenSlotTemplate();

Ref<SceneObject> GetPlayerPrefab();
Ref<SceneObject> GetOtherPlayerPrefab();
Ref<SceneObject> GetPetPrefab();
Ref<SceneObject> GetEnemyPrefab();

} // namespace Constants
