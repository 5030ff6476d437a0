#pragma once
#include "engine/Json.h"
#include "engine/models/AnimationClip.h"
#include "engine/models/ModelMesh.h"

#include <memory>

class SceneObject;
struct ResourceFile;
struct ResourceKind;

/// The content of a binary glTF file (.glb), in the engine's axes. Such a file loads as a template, or as its first
/// clip. What glTF has no field for is in its "extras": for a node its components, as in a template's file; for a
/// material the same as in a .material file; for a clip {"loops": true, "events": [["DoHit", 0.4]]}; a primitive may
/// name the accessor of its simplified triangles.
struct ModelFile {
    static const ResourceKind Kind; // loaded in the background, which is most of the work for a template

    struct Node {
        std::string name;
        int parent = -1; // index of an earlier node; only the first node has -1
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
        Json components;
        std::shared_ptr<ModelMesh> mesh;
        std::vector<Json> materials; // one for each sub-mesh
        std::vector<int> bones;      // a node for each bind pose; the first one is the root bone
    };
    std::vector<Node> nodes;
    std::vector<std::shared_ptr<AnimationClip>> clips;

    /// Throws a FormatError if the file is invalid. Never reads beyond the bytes.
    static ModelFile Read(std::string_view bytes);
    /// Like Read, but may reuse an earlier result for the same file. The clips are always new objects, as their users
    /// may add events.
    static ModelFile Of(const ResourceFile& file);
    std::string Write() const;

    /// Builds the nodes as a template. Its top object has the file's name, and an Animation if there are clips.
    SceneObject* BuildTemplate(const std::string& file) const;
};
