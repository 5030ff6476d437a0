#pragma once
#include "engine/Component.h"

#include <memory>
#include <vector>

class BoxCollider;
class SkinnedMeshRenderer;
struct AnimationClip;

/// What the set-up of a monster or pet needs of its model. A list that the template leaves empty is filled, when the
/// model wakes, with what the model has.
class ModelPrefabConfig : public Component {
public:
    std::vector<std::shared_ptr<AnimationClip>> animationClips; // in the order of their roles
    std::vector<Ref<BoxCollider>> boxColliders;
    std::vector<Ref<SkinnedMeshRenderer>> skinnedMeshRenderers;

    void NameFields(Fields& f) override;
    void OnWake() override;
};
