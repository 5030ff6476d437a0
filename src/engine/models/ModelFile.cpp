#include "engine/models/ModelFile.h"

#include "engine/ReadOnce.h"
#include "engine/Resources.h"
#include "engine/Template.h"
#include "engine/models/Animation.h"
#include "engine/models/ModelRenderer.h"

const ResourceKind ModelFile::Kind{
    .name = "model",
    .endings = {".glb"},
    .load = [](const ResourceFile& file) { return std::make_shared<ModelFile>(Of(file)); },
    .loadsOnWorker = true};

const ResourceKind AnimationClip::Kind{
    .name = "clip",
    .endings = {".glb"},
    .load = [](const ResourceFile& file) {
        const ModelFile model = ModelFile::Of(file);
        return model.clips.empty() ? nullptr : model.clips[0];
    },
    .loadsOnWorker = true};

ModelFile ModelFile::Of(const ResourceFile& file) {
    if (!ReadOnce::on) return Read(file.bytes);
    ModelFile model = *ReadOnce::Of<&ModelFile::Read>(file.bytes);
    for (auto& clip : model.clips) clip = std::make_shared<AnimationClip>(*clip);
    return model;
}

static Json Describe(const std::vector<ModelFile::Node>& nodes, size_t index) {
    const ModelFile::Node& node = nodes[index];
    Json json = node.components;
    const char* renderer = node.bones.empty() ? "ModelRenderer" : "SkinnedMeshRenderer";
    if (node.mesh && !json.Has(renderer)) json.Set(renderer, Json::Map{});
    Json::Map children;
    for (size_t i = index + 1; i < nodes.size(); i++)
        if (nodes[i].parent == static_cast<int>(index)) children.push_back({nodes[i].name, Describe(nodes, i)});
    return json.Set("children", std::move(children));
}

SceneObject* ModelFile::BuildTemplate(const std::string& file) const {
    std::vector<SceneObject*> objects{::BuildTemplate(Describe(nodes, 0), file)};
    std::vector<int> childrenMet(nodes.size());
    for (const Node& node : nodes) {
        if (node.parent >= 0) {
            const auto parent = static_cast<size_t>(node.parent);
            objects.push_back(&*objects[parent]->Child(childrenMet[parent]++));
        }
        objects.back()->SetLocalPosition(node.position);
        objects.back()->SetLocalRotation(node.rotation);
        objects.back()->SetLocalScale(node.scale);
    }
    for (size_t i = 0; i < nodes.size(); i++) {
        if (!nodes[i].mesh) continue;
        const auto renderer = objects[i]->Get<ModelRenderer>();
        renderer->mesh = nodes[i].mesh;
        Materials materials;
        for (const Json& each : nodes[i].materials) materials.push_back(Material::FromJson(each));
        renderer->SetSharedMaterials(std::move(materials));
        if (const auto skinned = As<SkinnedMeshRenderer>(renderer); skinned && !nodes[i].bones.empty()) {
            for (const int bone : nodes[i].bones) skinned->bones.push_back(objects[static_cast<size_t>(bone)]);
            skinned->rootBone = skinned->bones[0];
            skinned->FitLocalBounds();
        }
    }
    if (!clips.empty()) {
        const auto animation = objects[0]->Get<Animation>();
        (animation ? animation : objects[0]->Add<Animation>())->clips = clips;
    }
    return objects[0];
}
