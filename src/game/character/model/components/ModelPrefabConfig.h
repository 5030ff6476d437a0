#pragma once
#include "engine/Component.h"

#include <memory>
#include <vector>

class BoxCollider;
class SkinnedMeshRenderer;
struct AnimationClip;

/// The parts of a monster's or pet's model that its setup needs. Lists that are empty in the template are filled from
/// the model when it wakes.
class ModelPrefabConfig : public Component {
public:
    std::vector<std::shared_ptr<AnimationClip>> animationClips; // in the order of the enum for the clips' roles
    std::vector<Ref<BoxCollider>> boxColliders;
    std::vector<Ref<SkinnedMeshRenderer>> skinnedMeshRenderers;

    void NameFields(Fields& f) override;
    void OnWake() override;
};
