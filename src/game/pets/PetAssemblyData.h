#pragma once
#include "engine/SceneObject.h"

class Animation;
class AnimationHit;
class ModelPrefabConfig;

/// A pet's model, ready to be put on the pet.
struct PetAssemblyData {
    /// Absent in all parts without a template.
    static PetAssemblyData Build(Ref<SceneObject> modelTemplate);

    Ref<SceneObject> petModel;
    Ref<Animation> petAnimation;
    Ref<AnimationHit> petAnimationEvent;
    Ref<ModelPrefabConfig> prefabConfig; // absent where the model has none
};
