#pragma once
#include "devtools/bench/ScreenButtons.h"
#include "engine/SceneObject.h"
#include "engine/models/AnimationClip.h"
#include "engine/models/ModelRenderer.h"

#include <set>

/// Builds a character from its parts and measures how long that takes.
class MeshCombine : public Component {
public:
    Ref<SceneObject> upper, lower, head, hand, feet, face, hair, helmet, weapon;
    std::vector<std::shared_ptr<AnimationClip>> animationClips;
    std::set<SceneObject*> hashedBaseBone;
    bool create = false, runProfile = false;
    int profileRunCount = 10;
    float totalTime = 0; // in milliseconds

    float CombineMeshes(); // returns milliseconds

    /// Collects the parts for merging. Each part of the mesh has its own material.
    struct Parts {
        Materials matList;
        std::shared_ptr<ModelMesh> mesh = std::make_shared<ModelMesh>();
        std::vector<Ref<SceneObject>> boneList;
    };
    using Skeleton = std::map<std::string, Ref<SceneObject>>;
    /// Merges the parts without the game's own builder, and includes the head.
    static Ref<SceneObject> CombineBody(Ref<SceneObject> head, Ref<SceneObject> upperBody, Ref<SceneObject> lowerBody);
    static void AddSkinnedMesh(Ref<SceneObject> baseObject, Parts& parts, const Skeleton& boneTransformDic);

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    ScreenButtons buttons{this};
};
