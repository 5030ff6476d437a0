#pragma once
#include "engine/Json.h"
#include "engine/models/AnimationClip.h"
#include "engine/models/ModelMesh.h"

#include <memory>

class SceneObject;
struct ResourceFile;
struct ResourceKind;

/// What a binary glTF file (.glb) holds, in the engine's axes. Such a file loads as a template, or as its first clip.
/// What glTF has no word for stands in its "extras": a node's are its components, as in a template's file; a material's
/// are what a .material file says; a clip's are {"loops": true, "events": [["DoHit", 0.4]]}; a primitive's may name the
/// accessor of its fewer triangles.
struct ModelFile {
    static const ResourceKind Kind; // a load in the background spares the template most of its work

    struct Node {
        std::string name;
        int parent = -1; // an earlier node; none for the first only
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
        Json components;
        std::shared_ptr<ModelMesh> mesh;
        std::vector<Json> materials; // one for each sub-mesh
        std::vector<int> bones;      // a node for each bind pose; the first is the root bone
    };
    std::vector<Node> nodes;
    std::vector<std::shared_ptr<AnimationClip>> clips;

    /// Throws a FormatError for anything that isn't a sound file. Nothing outside the bytes is read.
    static ModelFile Read(std::string_view bytes);
    /// The same with clips of its own, which their users may add events to.
    static ModelFile Of(const ResourceFile& file);
    std::string Write() const;

    /// Its top object is named after the file, and gets an Animation if there are clips.
    SceneObject* BuildTemplate(const std::string& file) const;
};
