// Makes models and clips from their descriptions (README.md).
#include "engine/Errors.h"
#include "tools/pack/figures/Motion.h"
#include "tools/pack/figures/Script.h"
#include "tools/pack/figures/Shape.h"
#include "tools/pack/figures/Trimming.h"

namespace Figures {
namespace {

constexpr float centimetre = 0.01f;
constexpr float faceDegrees = 130; // how far a face's picture reaches around the head

// Braces read the numbers from left to right, which the arguments of a function call wouldn't
// guarantee. Missing ones at the end count as 0.
Vector3 ReadPoint(Statement& s) { return {s.NumberOr(0), s.NumberOr(0), s.NumberOr(0)}; }

Quaternion ReadTurn(Statement& s) {
    const Vector3 angles = ReadPoint(s);
    return Quaternion::Euler(angles.x, angles.y, angles.z);
}

// Takes up to seven numbers: position, angles and one scale for all axes. Without any, the result
// is the identity, so a bare origin or place statement resets it.
Matrix4 ReadPlacement(Statement& s) {
    const Vector3 position = ReadPoint(s);
    const Quaternion turn = ReadTurn(s);
    return Matrix4::Placement(position, turn, Vector3{1, 1, 1} * s.NumberOr(1));
}

using ShapeOf = std::function<Shape(Detail)>;

/// Returns an empty function if the statement isn't a shape.
ShapeOf ReadShape(const std::string& kind, Statement& s) {
    // The result is a function because AddShape needs the shape in full and in plain detail, while
    // the words can be read only once.
    if (kind != "ball" && kind != "head" && kind != "limb" && kind != "ring" && kind != "lathe") return {};
    const Vector3 at = ReadPoint(s);
    const float first = s.Number();
    if (kind == "limb") {
        const Vector3 to = ReadPoint(s);
        const float last = s.Number();
        return [=](Detail detail) { return Shape::Limb(at, first, to, last, detail); };
    }
    const float second = s.NumberOr(first);
    if (kind == "ring") {
        const Quaternion turn = ReadTurn(s);
        return [=](Detail detail) { return Shape::Ring(at, first, second, turn, detail); };
    }
    if (kind == "lathe") {
        Shape shape{{}, Matrix4::Placement(at, {}, {first, 1, second})};
        do shape.outline.push_back({s.Number(), s.Number()});
        while (!s.Ended());
        return [=](Detail detail) { return Shape{shape.outline, shape.placement, detail}; };
    }
    // Falls back to the first radius, not the second: 4 5 gives the radii 4, 5, 4.
    const float third = s.NumberOr(first);
    const Quaternion turn = ReadTurn(s);
    return [=](Detail detail) { return Shape::Ball(at, {first, second, third}, turn, detail); };
}

// Builds one model. Statements either add nodes and clips or set what the next shapes use; shapes
// gather in body and plain, and Write finishes both and bakes the clips. Joints, curves and nodeOf
// keep indices of nodes, so nodes may only be appended.
class Figure {
public:
    explicit Figure(std::string name) : name(std::move(name)) { file.nodes.push_back({this->name}); }

    void Run(const std::string& word, Statement& s, bool mirrored = false) {
        if (word == "both") {
            const std::string first = s.Word(), rest = s.Rest();
            // Runs the statement as written and then mirrored. Assigning to s leaves the caller
            // with a statement that has been read to its end, as the check at the end of Run
            // needs.
            for (const bool side : {false, true}) Run(first, s = Statement(rest), side);
        } else if (word == "bone" || word == "socket") AddBone(s, word == "bone");
        else if (word == "with") AddComponents(s);
        else if (word == "on") bone = s.Word();
        else if (word == "color") SetColor(s);
        else if (word == "texture") texture = s.WordOr("");
        else if (word == "origin") origin = ReadPlacement(s);
        else if (word == "place") place = ReadPlacement(s);
        else if (const auto shape = ReadShape(word, s)) AddShape(shape, word == "head", mirrored);
        else if (word == "clip") motions.push_back({{s.Word(), s.Number(), s.WordOr("") == "loop"}});
        else if (motions.empty()) throw FormatError("unknown: " + word);
        else if (Motion& motion = motions.back(); word == "times") motion.times = s.Numbers();
        else if (word == "event") motion.clip.AddEvent({s.Word(), s.Number() * motion.clip.length});
        else {
            const std::string channel = s.Word();
            // A word that matched nothing above is the node that these keys are for. SetKeys
            // copies the times set so far, so a times statement must come before the keys.
            motion.SetKeys(Node(word, mirrored), channel, s.Numbers(), mirrored);
        }
        if (!s.Ended()) throw FormatError("too much after " + word);
    }

    void Write(Pack::Job& job) {
        if (body.mesh) {
            // Hidden triangles can go only now, when all solids are known, and before Trim, which
            // joins the plain body to the mesh.
            DropHidden(*body.mesh);
            DropHidden(plain);
            Trim(*body.mesh, plain);
            file.nodes.push_back(body);
        }
        for (Motion& each : motions) file.clips.push_back(each.Bake(file.nodes, joints));
        job.Write(name + ".glb", file.Write());
    }

private:
    int Node(std::string id, bool mirrored = false) const {
        // Mirrored statements are written for the right side: ArmR becomes ArmL, and a name
        // without a final R stays the same node.
        if (mirrored && id.ends_with('R')) id.back() = 'L';
        const auto found = nodeOf.find(id);
        if (found == nodeOf.end()) throw FormatError("unknown: " + id);
        return found->second;
    }

    void AddBone(Statement& s, bool isJoint) {
        const int index = nodeOf[s.Word()] = static_cast<int>(file.nodes.size());
        ModelFile::Node node{s.Word(), Node(s.Word())};
        positions.push_back(ReadPoint(s) * centimetre);
        // Both positions are relative to the model, so their difference is the offset from the
        // parent: a bone at height 130 under one at 100 gets 0.3. The list of positions must grow
        // together with file.nodes, since they share their indices.
        node.position = positions.back() - positions[static_cast<size_t>(node.parent)];
        file.nodes.push_back(node);
        if (isJoint) joints.push_back(index);
    }

    void AddComponents(Statement& s) {
        Json& components = file.nodes[static_cast<size_t>(Node(s.Word()))].components;
        for (const auto& [type, fields] : Json::Parse(s.Rest()).Members())
            // tinygltf would write an empty map as null
            components.Set(type, fields.Count() ? fields : Json().Set("enabled", true));
    }

    void SetColor(Statement& s) {
        // From #ff8000 this gets 0xff8000, of which the shifts by 16, 8 and 0 keep the bytes 255,
        // 128 and 0.
        const auto rgb = std::stoul(s.Word().substr(1), nullptr, 16);
        const auto part = [&](int shift) { return static_cast<unsigned char>(rgb >> shift); };
        color = {part(16), part(8), part(0), 0};
        if (s.WordOr("") != "dye") return;
        color.a = 255;
        // A dye replaces the colours from the first dyed one in full light down to its shaded one.
        const Color c = color;
        Json range;
        range.Set("maxColor", Json::List{c.r, c.g, c.b, 1});
        range.Set("minColor", Json::List{c.r * 0.84f, c.g * 0.76f, c.b * 0.8f, 1});
        if (!body.components.Has("ColorSaver")) body.components.Set("ColorSaver", range);
    }

    /// Returns the node's index among the bones of the mesh, and adds the node if it is missing.
    unsigned char BoneOfMesh(int node) {
        // The lists bones and bindPoses run in parallel. For a missing node this is the old size
        // of bones, which is its index once it is appended. Nodes have no turn at rest, so moving
        // by the negative position is enough for the bind pose.
        const auto index = std::ranges::find(body.bones, node) - body.bones.begin();
        if (index == std::ssize(body.bones)) {
            body.bones.push_back(node);
            body.mesh->bindPoses.push_back(Matrix4::Placement(-positions[static_cast<size_t>(node)], {}, {1, 1, 1}));
        }
        return static_cast<unsigned char>(index);
    }

    void AddShape(const ShapeOf& shape, bool showsTexture, bool mirrored) {
        if (!body.mesh) body.mesh = std::make_shared<ModelMesh>();
        ModelMesh& mesh = *body.mesh;
        Json material;
        material.Set("shader", "Orvane/BasicOutline");
        if (!texture.empty()) material.Set("_MainTex", texture);
        // A submesh starts when the material differs from the last one. The plain body gets one at
        // the same time, because Trim pairs the submeshes by index.
        if (body.materials.empty() || body.materials.back() != material) {
            body.materials.push_back(material);
            mesh.subMeshes.emplace_back();
            plain.subMeshes.emplace_back();
        }
        unsigned char follows = 0;
        if (!joints.empty()) {
            BoneOfMesh(joints[0]); // the root bone comes first
            follows = BoneOfMesh(Node(bone, mirrored));
        }
        const Matrix4 side = Matrix4::Placement({}, {}, {mirrored ? -1.f : 1.f, 1, 1});
        // Applied from right to left: place moves the shape, side mirrors it, and origin comes
        // last and isn't mirrored itself. With a shape at x 5, place at 3 and origin at 10, the
        // two sides end up at 18 and 2.
        const Matrix4 within = origin * side * place;
        solids.emplace_back(follows, Solid(shape(Detail::Full), within));
        AddSurface(mesh, shape(Detail::Full).Spin(within), showsTexture, follows);
        AddSurface(plain, shape(Detail::Plain).Spin(within), showsTexture, follows);
    }

    void AddSurface(ModelMesh& mesh, const Shape::Surface& surface, bool showsTexture, unsigned char follows) const {
        const auto first = static_cast<unsigned>(mesh.vertices.size());
        for (const unsigned corner : surface.corners) mesh.subMeshes.back().push_back(first + corner);
        for (const auto& [position, normal, degrees] : surface.points) {
            // Longitude 65 maps to u 0, longitude 0 to 0.5 and longitude -65 to 1.
            const Vector2 uv{0.5f - degrees.x / faceDegrees, 0.5f + degrees.y / faceDegrees};
            mesh.vertices.push_back({position * centimetre, normal, showsTexture ? uv : Vector2{}, color, {follows}});
        }
    }

    /// Removes triangles that are hidden inside another shape of the same bone.
    void DropHidden(ModelMesh& mesh) const {
        // All three corners must be in one solid: solids are convex, so the whole triangle is then
        // inside. Solids of other bones don't count, as they may move away in a clip.
        const auto isHidden = [&](const unsigned* triangle) {
            const std::array corners{mesh.vertices[triangle[0]], mesh.vertices[triangle[1]],
                                     mesh.vertices[triangle[2]]};
            return std::ranges::any_of(solids, [&](const auto& each) {
                const auto& [follows, solid] = each;
                return std::ranges::all_of(corners, [&](const ModelMesh::Vertex& corner) {
                    return corner.bones[0] == follows && solid.Hides(corner.position / centimetre);
                });
            });
        };
        for (auto& triangles : mesh.subMeshes) {
            std::vector<unsigned> seen;
            for (size_t i = 0; i < triangles.size(); i += 3)
                if (!isHidden(&triangles[i])) seen.insert(seen.end(), &triangles[i], &triangles[i] + 3);
            // A submesh whose triangles are all hidden keeps them, since simplifying it in Trim
            // takes the address of its first vertex.
            if (!seen.empty()) triangles = std::move(seen);
        }
    }

    std::string name;
    ModelFile file;
    ModelFile::Node body{"Mesh", 0};
    ModelMesh plain; // the simpler body, for when it is small on the screen
    std::map<std::string, int> nodeOf{{"-", 0}};
    std::vector<Vector3> positions{{}}; // the position of each node, relative to the model
    std::vector<int> joints;
    std::vector<std::pair<unsigned char, Solid>> solids; // each with the index of the bone that it follows
    std::vector<Motion> motions;

    // For the next shapes.
    std::string bone, texture;
    Color32 color;
    Matrix4 origin, place;
};

} // namespace

CONVERTER(".figure") {
    std::optional<Figure> figure;
    RunScript(job, [&](Statement& s) {
        const std::string word = s.Word();
        if (word != "model") return figure ? figure->Run(word, s) : throw FormatError("no model yet");
        // The emplace below destroys the previous model, so it is written first; the last one is
        // written after the script ends.
        if (figure) figure->Write(job);
        figure.emplace(s.Word());
    });
    if (figure) figure->Write(job);
}

} // namespace Figures
