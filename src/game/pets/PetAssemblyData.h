#pragma once
#include "engine/SceneObject.h"

class Animation;
class AnimationHit;
class ModelPrefabConfig;

/// A pet's model, ready to be attached to the pet.
struct PetAssemblyData {
    /// If modelTemplate is null, all members are null.
    static PetAssemblyData Build(Ref<SceneObject> modelTemplate);

    Ref<SceneObject> petModel;
    Ref<Animation> petAnimation;
    Ref<AnimationHit> petAnimationEvent;
    Ref<ModelPrefabConfig> prefabConfig; // null if the model has none
};
