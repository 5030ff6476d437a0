// Reading and writing a ModelFile. glTF's axes are right-handed and ours are not, so x is mirrored either way.
#include "engine/Errors.h"
#include "engine/models/ModelFile.h"

#include <tiny_gltf.h>

namespace {

namespace gltf = tinygltf;
using Channel = AnimationClip::Channel;
using Value = AnimationClip::Value;

constexpr const char* channelNames[] = {"translation", "rotation", "scale"};
constexpr const char* fewerName = "fewerTriangles";

Value Mirrored(Value v, Channel channel) {
    if (channel == Channel::Position) return {-v[0], v[1], v[2]};
    return channel == Channel::Rotation ? Value{v[0], -v[1], -v[2], v[3]} : v;
}

/// Converts a matrix to or from glTF's axes and order, which is column by column.
Matrix4 Mirrored(const Matrix4& m) {
    Matrix4 result;
    for (int r = 0; r < 4; r++)
        for (int c = 0; c < 4; c++) result[r][c] = (r == 0) != (c == 0) ? -m[c][r] : m[c][r];
    return result;
}

// Reading.

void Require(bool condition, const char* what) {
    if (!condition) throw FormatError(std::string("model: ") + what);
}

template <class T>
const T& Item(const std::vector<T>& list, int index) {
    Require(index >= 0 && static_cast<size_t>(index) < list.size(), "an index leads nowhere");
    return list[static_cast<size_t>(index)];
}

Json ToJson(const gltf::Value& value) {
    if (value.IsBool()) return value.Get<bool>();
    if (value.IsInt()) return value.Get<int>();
    if (value.IsReal()) return value.Get<double>();
    if (value.IsString()) return value.Get<std::string>();
    Json json;
    for (size_t i = 0; i < value.ArrayLen(); i++) json.Add(ToJson(value.Get(static_cast<int>(i))));
    for (const std::string& key : value.Keys()) json.Set(key, ToJson(value.Get(key)));
    return json;
}

struct Reader {
    static constexpr size_t MostItems = 1'000'000;

    gltf::Model model;
    ModelFile file;
    std::vector<int> placeOf; // for each glTF node, its index in `nodes`
    // how many items were read so far; limited, as a small file can refer to the same items again and again
    size_t items = 0;

    /// Reads an accessor with `width` numbers per item. `fraction` scales integers to 0 .. 1.
    std::vector<float> Numbers(int index, size_t width, bool fraction = true) {
        const gltf::Accessor& accessor = Item(model.accessors, index);
        const gltf::BufferView& view = Item(model.bufferViews, accessor.bufferView);
        const std::vector<unsigned char>& data = Item(model.buffers, view.buffer).data;
        Require(gltf::GetNumComponentsInType(accessor.type) == static_cast<int>(width), "items of the wrong width");
        const auto read = [&]<class T>(T unit) {
            const size_t size = width * sizeof(T), stride = view.byteStride ? view.byteStride : size;
            Require(view.byteOffset <= data.size() && view.byteLength <= data.size() - view.byteOffset &&
                        accessor.byteOffset <= view.byteLength, "a view outside its buffer");
            const size_t room = view.byteLength - accessor.byteOffset;
            Require(accessor.count > 0 && room >= size && accessor.count - 1 <= (room - size) / stride,
                    "items outside their view");
            items += accessor.count;
            Require(items <= MostItems, "too many items");
            std::vector<float> numbers(accessor.count * width);
            const unsigned char* first = data.data() + view.byteOffset + accessor.byteOffset;
            float* to = numbers.data();
            for (size_t i = 0; i < accessor.count * width; i++) {
                T number;
                std::memcpy(&number, first + i / width * stride + i % width * sizeof(T), sizeof(T));
                to[i] = static_cast<float>(number) / (fraction ? static_cast<float>(unit) : 1);
                Require(to[i] > -1e9f && to[i] < 1e9f, "a number out of all range");
            }
            return numbers;
        };
        switch (accessor.componentType) {
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return read(uint8_t{255});
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return read(uint16_t{65535});
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT: return read(uint32_t{1});
        case TINYGLTF_COMPONENT_TYPE_FLOAT: return read(1.f);
        default: throw FormatError("model: an unknown kind of number");
        }
    }

    void ReadNode(int index, int parent, int depth) {
        const gltf::Node& from = Item(model.nodes, index);
        Require(Item(placeOf, index) < 0 && depth < 100, "nodes that form no tree");
        const int place = placeOf[static_cast<size_t>(index)] = static_cast<int>(file.nodes.size());
        const auto value = [](const std::vector<double>& numbers, Channel channel, Value result) {
            Require(numbers.empty() || numbers.size() == (channel == Channel::Rotation ? 4 : 3), "a bad placement");
            for (size_t i = 0; i < numbers.size(); i++)
                result[i] = static_cast<float>(std::clamp(numbers[i], -1e9, 1e9));
            return Mirrored(result, channel);
        };
        Require(from.matrix.empty(), "a placement given as a matrix");
        const Value p = value(from.translation, Channel::Position, {}),
                    s = value(from.scale, Channel::Scale, {1, 1, 1});
        const Value r = value(from.rotation, Channel::Rotation, {0, 0, 0, 1});
        file.nodes.push_back(
            {from.name, parent, {p[0], p[1], p[2]}, {r[0], r[1], r[2], r[3]}, {s[0], s[1], s[2]}, ToJson(from.extras)});
        for (const int child : from.children) ReadNode(child, place, depth + 1);
    }

    int Place(int node) const {
        Require(Item(placeOf, node) >= 0, "a node outside the scene");
        return Item(placeOf, node);
    }

    void ReadPrimitive(const gltf::Primitive& primitive, ModelMesh& mesh) {
        Require(primitive.mode == TINYGLTF_MODE_TRIANGLES, "no triangles");
        Require(primitive.attributes.contains("POSITION"), "no positions");
        const size_t first = mesh.vertices.size();
        const size_t count = Numbers(primitive.attributes.at("POSITION"), 3).size() / 3;
        mesh.vertices.resize(first + count);
        using Vertex = ModelMesh::Vertex;
        const auto each = [&](const char* name, size_t width, bool fraction, auto set) {
            const auto found = primitive.attributes.find(name);
            if (found == primitive.attributes.end()) return;
            const std::vector<float> numbers = Numbers(found->second, width, fraction);
            Require(numbers.size() == count * width, "attributes of different lengths");
            for (size_t i = 0; i < count; i++) set(mesh.vertices[first + i], &numbers[i * width]);
        };
        each("POSITION", 3, true, [](Vertex& v, const float* n) { v.position = {-n[0], n[1], n[2]}; });
        each("NORMAL", 3, true, [](Vertex& v, const float* n) { v.normal = {-n[0], n[1], n[2]}; });
        each("TEXCOORD_0", 2, true, [](Vertex& v, const float* n) { v.uv = {n[0], 1 - n[1]}; });
        each("COLOR_0", 4, true, [](Vertex& v, const float* n) { v.color = Color32::Of({n[0], n[1], n[2], n[3]}); });
        each("WEIGHTS_0", 4, true, [](Vertex& v, const float* n) { v.weights = {n[0], n[1], n[2], n[3]}; });
        each("JOINTS_0", 4, false, [&](Vertex& v, const float* n) {
            for (size_t i = 0; i < 4; i++) {
                Require(n[i] >= 0 && n[i] < static_cast<float>(mesh.bindPoses.size()), "a vertex without its bone");
                v.bones[i] = static_cast<unsigned char>(n[i]);
            }
        });
        const auto readTriangles = [&](int accessor, std::vector<unsigned>& triangles) {
            const std::vector<float> corners = Numbers(accessor, 1, false);
            Require(corners.size() % 3 == 0, "a broken triangle");
            for (const float corner : corners) {
                Require(corner >= 0 && corner < static_cast<float>(count), "a corner without its vertex");
                triangles.push_back(static_cast<unsigned>(first) + static_cast<unsigned>(corner));
            }
            for (size_t i = 0; i < triangles.size(); i += 3) std::swap(triangles[i], triangles[i + 1]);
        };
        readTriangles(primitive.indices, mesh.subMeshes.emplace_back());
        auto& fewer = mesh.fewerTriangles.emplace_back();
        if (const Json extras = ToJson(primitive.extras); extras.Has(fewerName))
            readTriangles(extras[fewerName].AsInt(), fewer);
    }

    void ReadMesh(const gltf::Node& from, ModelFile::Node& node) {
        node.mesh = std::make_shared<ModelMesh>();
        if (from.skin >= 0) {
            const gltf::Skin& skin = Item(model.skins, from.skin);
            const std::vector<float> numbers = Numbers(skin.inverseBindMatrices, 16);
            Require(skin.joints.size() <= ModelMesh::MaxBones, "too many bones");
            Require(numbers.size() == skin.joints.size() * 16, "bones without their poses");
            for (size_t i = 0; i < skin.joints.size(); i++) {
                Matrix4 pose;
                std::memcpy(pose.m, &numbers[i * 16], sizeof pose.m);
                node.mesh->bindPoses.push_back(Mirrored(pose));
                node.bones.push_back(Place(skin.joints[i]));
            }
        }
        for (const gltf::Primitive& primitive : Item(model.meshes, from.mesh).primitives) {
            ReadPrimitive(primitive, *node.mesh);
            node.materials.push_back(ToJson(Item(model.materials, primitive.material).extras));
        }
        node.mesh->RecalculateBounds();
    }

    void ReadClip(const gltf::Animation& from) {
        AnimationClip& clip = *file.clips.emplace_back(std::make_shared<AnimationClip>());
        const Json extras = ToJson(from.extras);
        clip.name = from.name;
        clip.loops = extras["loops"].AsBool();
        for (const Json& event : extras["events"].Items()) clip.AddEvent({event[0].AsText(), event[1].AsFloat()});
        for (const gltf::AnimationChannel& each : from.channels) {
            const auto kind = std::ranges::find(channelNames, each.target_path);
            if (kind == std::end(channelNames)) continue;
            const gltf::AnimationSampler& sampler = Item(from.samplers, each.sampler);
            AnimationClip::Track track{Item(model.nodes, each.target_node).name, Channel(kind - channelNames),
                                       Numbers(sampler.input, 1)};
            const size_t width = track.channel == Channel::Rotation ? 4 : 3;
            const std::vector<float> numbers = Numbers(sampler.output, width);
            Require(numbers.size() == track.times.size() * width, "keys without their values");
            Require(std::ranges::is_sorted(track.times), "keys out of order");
            for (size_t i = 0; i < numbers.size(); i += width) {
                Value value{};
                std::copy_n(&numbers[i], width, value.begin());
                track.values.push_back(Mirrored(value, track.channel));
            }
            clip.length = std::max(clip.length, track.times.back());
            clip.tracks.push_back(std::move(track));
        }
    }
};

// Writing.

gltf::Value ToExtras(const Json& json) {
    if (json.IsBool()) return gltf::Value(json.AsBool());
    if (json.IsNumber()) return gltf::Value(json.AsDouble());
    if (json.IsText()) return gltf::Value(json.AsText());
    gltf::Value::Array items;
    gltf::Value::Object members;
    for (const Json& item : json.Items()) items.push_back(ToExtras(item));
    for (const auto& [key, value] : json.Members()) members[key] = ToExtras(value);
    return json.IsList() ? gltf::Value(items) : json.IsMap() ? gltf::Value(members) : gltf::Value();
}

template <class T>
int Push(std::vector<T>& list, T item) {
    list.push_back(std::move(item));
    return static_cast<int>(list.size()) - 1;
}

struct Writer {
    gltf::Model model;

    template <class T>
    int Accessor(const std::vector<T>& numbers, int type, bool fraction = false) {
        std::vector<unsigned char>& data = model.buffers[0].data;
        gltf::BufferView view;
        view.buffer = 0;
        view.byteOffset = data.size();
        view.byteLength = numbers.size() * sizeof(T);
        data.resize(data.size() + view.byteLength);
        std::memcpy(&data[view.byteOffset], numbers.data(), view.byteLength);

        const auto width = static_cast<size_t>(gltf::GetNumComponentsInType(type));
        gltf::Accessor accessor;
        accessor.bufferView = Push(model.bufferViews, view);
        accessor.componentType = std::is_same_v<T, float> ? TINYGLTF_COMPONENT_TYPE_FLOAT
                                 : sizeof(T) == 1         ? TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE
                                                          : TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT;
        accessor.normalized = fraction;
        accessor.type = type;
        accessor.count = numbers.size() / width;
        return Push(model.accessors, accessor);
    }

    /// Sets an accessor's smallest and largest values, which glTF requires for positions and times.
    int WithRange(int accessor, std::vector<double> min, std::vector<double> max) {
        model.accessors.back().minValues = std::move(min);
        model.accessors.back().maxValues = std::move(max);
        return accessor;
    }

    /// Writes a sub-mesh. Its vertices are those from the lowest to the highest index in its triangles.
    gltf::Primitive Primitive(const ModelMesh& mesh, size_t subMesh) {
        static const std::vector<unsigned> none;
        const auto& triangles = mesh.subMeshes[subMesh];
        const auto& fewer = subMesh < mesh.fewerTriangles.size() ? mesh.fewerTriangles[subMesh] : none;
        std::vector<unsigned> named = triangles;
        named.insert(named.end(), fewer.begin(), fewer.end());
        const auto [first, last] = std::ranges::minmax(named);
        const auto writeTriangles = [&](std::vector<unsigned> corners) {
            for (unsigned& corner : corners) corner -= first;
            for (size_t i = 0; i < corners.size(); i += 3) std::swap(corners[i], corners[i + 1]);
            return Accessor(corners, TINYGLTF_TYPE_SCALAR);
        };
        std::vector<float> positions, normals, uvs, weights;
        std::vector<unsigned char> colors, bones;
        std::vector<double> min(3, 1e9), max(3, -1e9);
        for (const ModelMesh::Vertex& v : std::span(mesh.vertices).subspan(first, last - first + 1)) {
            const float position[] = {-v.position.x, v.position.y, v.position.z};
            for (size_t i = 0; i < 3; i++) {
                positions.push_back(position[i]);
                min[i] = std::min<double>(min[i], position[i]);
                max[i] = std::max<double>(max[i], position[i]);
            }
            for (const float each : {-v.normal.x, v.normal.y, v.normal.z}) normals.push_back(each);
            for (const float each : {v.uv.x, 1 - v.uv.y}) uvs.push_back(each);
            for (const unsigned char each : {v.color.r, v.color.g, v.color.b, v.color.a}) colors.push_back(each);
            for (const unsigned char each : v.bones) bones.push_back(each);
            for (const float each : v.weights) weights.push_back(each);
        }
        gltf::Primitive primitive;
        primitive.mode = TINYGLTF_MODE_TRIANGLES;
        primitive.indices = writeTriangles(triangles);
        if (!fewer.empty()) primitive.extras = ToExtras(Json().Set(fewerName, writeTriangles(fewer)));
        primitive.attributes["POSITION"] = WithRange(Accessor(positions, TINYGLTF_TYPE_VEC3), min, max);
        primitive.attributes["NORMAL"] = Accessor(normals, TINYGLTF_TYPE_VEC3);
        primitive.attributes["TEXCOORD_0"] = Accessor(uvs, TINYGLTF_TYPE_VEC2);
        primitive.attributes["COLOR_0"] = Accessor(colors, TINYGLTF_TYPE_VEC4, true);
        if (mesh.bindPoses.empty()) return primitive;
        primitive.attributes["JOINTS_0"] = Accessor(bones, TINYGLTF_TYPE_VEC4);
        primitive.attributes["WEIGHTS_0"] = Accessor(weights, TINYGLTF_TYPE_VEC4);
        return primitive;
    }

    void WriteNode(const ModelFile::Node& from) {
        gltf::Node node;
        node.name = from.name;
        node.translation = {-from.position.x, from.position.y, from.position.z};
        node.rotation = {from.rotation.x, -from.rotation.y, -from.rotation.z, from.rotation.w};
        node.scale = {from.scale.x, from.scale.y, from.scale.z};
        node.extras = ToExtras(from.components);
        if (from.mesh) {
            gltf::Mesh mesh;
            for (size_t i = 0; i < from.mesh->subMeshes.size(); i++) {
                gltf::Material material;
                material.extras = ToExtras(from.materials.at(i));
                mesh.primitives.push_back(Primitive(*from.mesh, i));
                mesh.primitives.back().material = Push(model.materials, material);
            }
            node.mesh = Push(model.meshes, mesh);
        }
        if (!from.bones.empty()) {
            std::vector<float> poses;
            for (const Matrix4& pose : from.mesh->bindPoses)
                for (const auto& row : Mirrored(pose).m) poses.insert(poses.end(), row, row + 4);
            gltf::Skin skin;
            skin.joints = from.bones;
            skin.inverseBindMatrices = Accessor(poses, TINYGLTF_TYPE_MAT4);
            node.skin = Push(model.skins, skin);
        }
        const int index = Push(model.nodes, node);
        (index ? model.nodes.at(static_cast<size_t>(from.parent)).children : model.scenes[0].nodes).push_back(index);
    }

    void WriteClip(const AnimationClip& clip) {
        gltf::Animation animation;
        animation.name = clip.name;
        Json extras;
        Json::List events;
        for (const AnimationEvent& event : clip.events) events.push_back(Json::List{event.functionName, event.time});
        animation.extras = ToExtras(extras.Set("loops", clip.loops).Set("events", events));
        for (const AnimationClip::Track& track : clip.tracks) {
            const bool turns = track.channel == Channel::Rotation;
            std::vector<float> numbers;
            for (const Value& value : track.values)
                std::copy_n(Mirrored(value, track.channel).begin(), turns ? 4 : 3, std::back_inserter(numbers));
            gltf::AnimationSampler sampler;
            sampler.input =
                WithRange(Accessor(track.times, TINYGLTF_TYPE_SCALAR), {track.times.front()}, {track.times.back()});
            sampler.output = Accessor(numbers, turns ? TINYGLTF_TYPE_VEC4 : TINYGLTF_TYPE_VEC3);
            gltf::AnimationChannel channel;
            channel.sampler = Push(animation.samplers, sampler);
            channel.target_node =
                static_cast<int>(std::ranges::find(model.nodes, track.bone, &gltf::Node::name) - model.nodes.begin());
            channel.target_path = channelNames[static_cast<size_t>(track.channel)];
            animation.channels.push_back(channel);
        }
        model.animations.push_back(std::move(animation));
    }
};

/// The library reads nested values recursively, so too many levels would overflow the stack.
void CheckDepth(std::string_view json) {
    bool inText = false;
    int depth = 0;
    for (size_t i = 0; i < json.size(); i++) {
        const char c = json[i];
        if (c == '"') inText = !inText;
        else if (inText) i += c == '\\';
        else if (c == '{' || c == '[') Require(++depth <= 100, "values nested too deep");
        else if (c == '}' || c == ']') depth--;
    }
}

/// The library doesn't check the lengths in the header well enough.
void CheckChunks(std::string_view bytes) {
    const auto number = [&](size_t at) {
        uint32_t value = 0;
        Require(at + sizeof value <= bytes.size(), "cut short");
        std::memcpy(&value, &bytes[at], sizeof value);
        return size_t{value};
    };
    const size_t second = 20 + number(12);
    Require(number(8) == bytes.size() && second + 8 + number(second) == bytes.size(), "chunks of the wrong length");
    CheckDepth(bytes.substr(20, second - 20));
}

} // namespace

ModelFile ModelFile::Read(std::string_view bytes) {
    CheckChunks(bytes);
    gltf::TinyGLTF library;
    // without these callbacks, a file can't refer to other files
    library.SetFsCallbacks({});
    library.SetImageLoader([](auto...) { return true; }, nullptr); // ignores pictures, as materials name their textures
    Reader reader;
    std::string error, warning;
    if (!library.LoadBinaryFromMemory(&reader.model, &error, &warning,
                                      reinterpret_cast<const unsigned char*>(bytes.data()),
                                      static_cast<unsigned>(bytes.size())))
        throw FormatError("model: " + error);

    const gltf::Model& model = reader.model;
    const std::vector<int>& tops = Item(model.scenes, std::max(model.defaultScene, 0)).nodes;
    reader.placeOf.assign(model.nodes.size(), -1);
    if (tops.size() != 1) reader.file.nodes.emplace_back();
    for (const int top : tops) reader.ReadNode(top, tops.size() == 1 ? -1 : 0, 0);
    for (size_t i = 0; i < model.nodes.size(); i++)
        if (const int place = reader.placeOf[i]; place >= 0 && model.nodes[i].mesh >= 0)
            reader.ReadMesh(model.nodes[i], reader.file.nodes[static_cast<size_t>(place)]);
    for (const gltf::Animation& each : model.animations) reader.ReadClip(each);
    return std::move(reader.file);
}

std::string ModelFile::Write() const {
    Writer writer;
    writer.model.buffers.emplace_back();
    writer.model.scenes.emplace_back();
    for (const Node& node : nodes) writer.WriteNode(node);
    for (const auto& clip : clips) writer.WriteClip(*clip);
    std::ostringstream bytes;
    gltf::TinyGLTF().WriteGltfSceneToStream(&writer.model, bytes, false, true);
    return bytes.str();
}
