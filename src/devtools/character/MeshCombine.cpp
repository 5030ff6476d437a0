/*
 * Puts a character together in two ways. CombineMeshes, which the start button calls, uses the
 * game's generator, attaches the loose parts and clips, and measures the time. CombineBody instead
 * merges the skinned meshes itself: it copies the upper body, indexes the copy's nodes by name,
 * and has AddSkinnedMesh collect meshes, materials and bones in one Parts for a single renderer.
 */
#include "devtools/character/MeshCombine.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "engine/models/Animation.h"
#include "game/character/model/CharacterGenerator.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/ui/util/GameObjectUtils.h"

#include <chrono>

COMPONENT(MeshCombine);

void MeshCombine::NameFields(Fields& f) {
    f("upper", upper);
    f("lower", lower);
    // Pairs each name with a pointer, so that Optional gets the field itself and not a copy of it.
    for (const auto& [name, part] : std::initializer_list<std::pair<const char*, Ref<SceneObject>*>>{
             {"head", &head}, {"hand", &hand}, {"feet", &feet}, {"face", &face}, {"hair", &hair}, {"helmet", &helmet},
             {"weapon", &weapon}})
        f.Optional(name, *part);
    f("animationClips", animationClips);
    f("runProfile", runProfile);
    f("profileRunCount", profileRunCount);
    f("totalTime", totalTime);
}

void MeshCombine::OnStart() {
    buttons.Add({0, 0, 1, 1}, "Start", [this] {
        // The button covers the whole screen, so it has to go before the character can be seen.
        buttons.Clear();
        create = true;
        CombineMeshes();
    });
}

float MeshCombine::CombineMeshes() {
    // A steady clock doesn't jump when the system's time is set.
    const auto start = std::chrono::steady_clock::now();
    const auto body = CharacterGenerator::CombineBody(upper, lower, hair);
    CustomUtils::CreateChildObjectAtName(head, body, Constants::headParentName);
    CustomUtils::CreateChildObjectAtName(helmet, body, Constants::headParentName);
    CustomUtils::CreateChildObjectAtName(weapon, body, Constants::rightHandParentName);
    const auto animation = GameObjectUtils::SafeGetComponent<Animation>(body);
    for (const auto& each : animationClips) animation->AddClip(each);
    const std::chrono::duration<float, std::milli> taken = std::chrono::steady_clock::now() - start;
    // Adds up over calls, while the result is for this call only: runs of 12 and 8 ms leave 20
    // here, and the second returns 8.
    totalTime += taken.count();
    return taken.count();
}

Ref<SceneObject> MeshCombine::CombineBody(Ref<SceneObject> head, Ref<SceneObject> upperBody,
                                          Ref<SceneObject> lowerBody) {
    const auto body = Instantiate(upperBody);
    Skeleton skeleton;
    // if a name occurs several times, the first counts
    for (SceneObject* each : body->Tree(true)) skeleton.emplace(each->name, each);
    Parts parts;
    // The order decides where each part's materials and bones end up in the merged lists.
    for (const auto& each : {head, upperBody, lowerBody}) AddSkinnedMesh(each, parts, skeleton);

    const auto renderer = body->GetInChildren<SkinnedMeshRenderer>(true);
    parts.mesh->RecalculateBounds();
    // Replaces the upper body's own mesh, which is already part of the merged one.
    renderer->mesh = parts.mesh;
    renderer->bones = parts.boneList;
    renderer->SetSharedMaterials(parts.matList);
    renderer->FitLocalBounds();
    return body;
}

void MeshCombine::AddSkinnedMesh(Ref<SceneObject> baseObject, Parts& parts, const Skeleton& boneTransformDic) {
    for (const auto& each : baseObject->GetAllInChildren<SkinnedMeshRenderer>(true)) {
        // Comes before the lists are extended, so that a mesh that is absent or can't be appended
        // leaves no materials or bones behind.
        if (!each->mesh || !parts.mesh->Append(*each->mesh)) continue;
        // Copies the materials, so that changing the merged body's doesn't affect the parts they
        // came from.
        for (const auto& material : each->SharedMaterials())
            parts.matList.push_back(std::make_shared<Material>(*material));
        for (const auto& bone : each->bones) {
            // The part's bones belong to its own object, so the node of the same name in the
            // copied body takes their place.
            const auto found = boneTransformDic.find(bone->name);
            const bool isMissing = found == boneTransformDic.end();
            if (isMissing) Debugs::LogError("Cannot find transform for bone! Bone name : ", bone->name);
            // keep an empty entry, so that the indices of the others don't change
            parts.boneList.push_back(isMissing ? nullptr : found->second);
        }
    }
}
