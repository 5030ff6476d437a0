/*
 * Gathers the clips, colliders and skinned renderers of a model when it wakes, but keeps each list
 * that the template has already filled.
 */
#include "game/character/model/components/ModelPrefabConfig.h"

#include "engine/BoxCollider.h"
#include "engine/Fields.h"
#include "engine/models/Animation.h"
#include "engine/models/ModelRenderer.h"

COMPONENT(ModelPrefabConfig);

void ModelPrefabConfig::NameFields(Fields& f) {
    f("animationClips", animationClips);
    f("boxColliders", boxColliders);
    f("skinnedMeshRenderers", skinnedMeshRenderers);
}

void ModelPrefabConfig::OnWake() {
    // Clips come from the Animation on this object alone, while the two searches below also cover
    // its children.
    if (const auto animation = Object().Get<Animation>(); animation && animationClips.empty())
        animationClips = animation->clips;
    if (boxColliders.empty()) boxColliders = Object().GetAllInChildren<BoxCollider>(true);
    if (skinnedMeshRenderers.empty()) skinnedMeshRenderers = Object().GetAllInChildren<SkinnedMeshRenderer>(true);
}
