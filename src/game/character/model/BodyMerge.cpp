/*
 * Joins the skinned meshes of a body into one, so that its parts draw through a single renderer.
 * CombineBody copies the upper body, collects the meshes, materials and bones of each part in a
 * BodyMerge, and hands the result to the copy's renderer. Bones are matched by name to the copy's
 * skeleton. The order in which parts are added fixes the order of meshes, bones and materials, so
 * the slice returned for a part can later find its materials in the renderer's own copies.
 */
#include "engine/Template.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/components/MaterialUnloader.h"
#include "ground/core/Debugs.h"

namespace {

using Parts = std::vector<std::shared_ptr<ModelMesh>>;

/// Returns the parts merged into one mesh. Characters with the same parts share it, so that they can be drawn in a
/// single call.
std::shared_ptr<ModelMesh> Merged(const Parts& parts) {
    struct Body {
        Parts parts; // keeps the parts alive, so that their addresses (the keys below) stay unique
        ModelMesh mesh;
    };
    static PerRun<std::map<std::vector<const void*>, std::weak_ptr<Body>>> known;
    std::vector<const void*> places;
    for (const auto& each : parts) places.push_back(each.get());
    // A new key leaves an empty entry here. The sweep below removes it along with the entries
    // whose mesh is gone, and the assignment then adds it again.
    std::shared_ptr<Body> body = (*known)[places].lock();
    if (!body) {
        std::erase_if(*known, [](const auto& each) { return each.second.expired(); });
        (*known)[places] = body = std::make_shared<Body>(parts);
        for (const auto& each : parts) body->mesh.Append(*each);
        body->mesh.RecalculateBounds();
    }
    // Points at the mesh but shares ownership of the whole Body, so whoever holds the mesh also
    // keeps its parts alive. The map's weak pointer doesn't.
    return {body, &body->mesh};
}

/// Combines skinned parts into one mesh that uses the skeleton of a model. Doesn't change the parts' templates.
class BodyMerge {
public:
    struct Slice {
        size_t first = 0, count = 0; // range in the list of materials
        ColorSaverData dyeRange;
    };

    explicit BodyMerge(const SceneObject& root) {
        // If several objects have the same name, emplace keeps the first one visited.
        for (SceneObject* each : root.Tree(true)) skeleton.emplace(each->name, each);
    }

    Slice AddSkinnedMesh(const Ref<SceneObject>& part) {
        const auto renderers = part ? part->GetAllInChildren<SkinnedMeshRenderer>() : Renderers();
        if (renderers.empty()) return {};
        const size_t first = materials.size();
        for (const auto& each : renderers) {
            if (!each->mesh) continue;
            // Skips the renderer before anything of it is added, so that meshes, bones and
            // materials stay in step.
            if (bones.size() + each->mesh->bindPoses.size() > ModelMesh::MaxBones) {
                Debugs::LogError("Too many bones to merge ", part->name);
                continue;
            }
            parts.push_back(each->mesh);
            const size_t before = materials.size(), bonesBefore = bones.size();
            std::ranges::copy(each->SharedMaterials(), std::back_inserter(materials));
            // Each submesh gets exactly one entry: surplus materials are dropped and missing ones
            // become null. Otherwise the next mesh would draw with the wrong materials.
            materials.resize(before + each->mesh->subMeshes.size());
            // A bone missing in the skeleton still needs an entry, or all following bones would move the wrong
            // vertices.
            for (const auto& bone : each->bones) bones.push_back(bone ? skeleton[bone->name] : nullptr);
            // Cuts or pads to the number of bind poses, which is also what the limit above counts,
            // so that the next mesh's bones start at the right index.
            bones.resize(bonesBefore + each->mesh->bindPoses.size());
        }
        return {first, materials.size() - first, ColorSaver::Of(part)};
    }

    void GiveTo(SkinnedMeshRenderer& renderer) {
        renderer.mesh = Merged(parts);
        renderer.bones = bones;
        renderer.SetSharedMaterials(materials);
        renderer.FitLocalBounds();
    }

private:
    using Renderers = std::vector<Ref<SkinnedMeshRenderer>>;
    std::unordered_map<std::string, Ref<SceneObject>> skeleton;
    Parts parts;
    std::vector<Ref<SceneObject>> bones;
    Materials materials;
};

} // namespace

Ref<SceneObject> CharacterGenerator::CombineBody(const Build& data, Template upperBodyPrefab, Template lowerBodyPrefab,
                                                 Template hairPrefab, Template capePrefab) {
    if (!upperBodyPrefab || !lowerBodyPrefab || !upperBodyPrefab->GetInChildren<SkinnedMeshRenderer>())
        return Debugs::LogError("Cannot combine meshes without any gameobjects to work with!"), nullptr;
    const auto root = Instantiate(upperBodyPrefab);
    const auto renderer = root->GetInChildren<SkinnedMeshRenderer>();
    BodyMerge merge(*root);
    // Braces evaluate from left to right, which fixes the order of the parts. With 2 materials for
    // the upper body, 1 each for lower body and hair, and no cape, the slices are {0, 2}, {2, 1},
    // {3, 1} and {0, 0}.
    const BodyMerge::Slice slices[] = {merge.AddSkinnedMesh(root), merge.AddSkinnedMesh(lowerBodyPrefab),
                                       merge.AddSkinnedMesh(hairPrefab), merge.AddSkinnedMesh(capePrefab)};
    // Must come after the slices: the upper body's own mesh is read from this renderer, and is
    // replaced here.
    merge.GiveTo(*renderer);
    if (!data) return root;

    data->characterSkinnedMeshRenderer = renderer;
    data->materialUnloader = root->Add<MaterialUnloader>();
    data->materialUnloader->Init(data);
    Materials own;
    data->TakeMaterials(renderer, own);
    // The slices count positions in the merged list, so `own` must have the same order and length.
    // In the example above, own[2] belongs to the lower body. An empty slice clears the list.
    const auto record = [&](const BodyMerge::Slice& slice, Materials& list, ColorSaverData& dyeRange) {
        const auto part = std::span(own).subspan(slice.first, slice.count);
        list.assign(part.begin(), part.end());
        dyeRange = slice.dyeRange;
    };
    record(slices[0], data->upperBodyMaterials, data->upperBodyColorSaverData);
    record(slices[1], data->lowerBodyMaterials, data->lowerBodyColorSaverData);
    record(slices[2], data->hairMaterials, data->hairColorSaverData);
    record(slices[3], data->capeMaterials, data->capeColorSaverData);
    return root;
}

Ref<SceneObject> CharacterGenerator::CombineBody(Template upperBodyPrefab, Template lowerBodyPrefab,
                                                 Template hairPrefab) {
    return CombineBody(nullptr, upperBodyPrefab, lowerBodyPrefab, hairPrefab, nullptr);
}
