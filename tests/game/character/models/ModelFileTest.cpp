#include "engine/Errors.h"
#include "engine/models/ModelFile.h"

#include <gtest/gtest.h>

namespace {

ModelFile Small() {
    const auto mesh = std::make_shared<ModelMesh>();
    mesh->vertices = {{{1, 2, 3}, {1, 0, 0}, {0.25f, 0.75f}, {10, 20, 30, 0}}, {{4, 0, 0}}, {{0, 5, 0}}};
    mesh->subMeshes = {{0, 1, 2, 2, 1, 0}};
    mesh->fewerTriangles = {{0, 1, 2}};
    mesh->bindPoses = {Matrix4::Placement({1, 2, 3}, Quaternion::Euler(10, 20, 30), {1, 1, 1})};
    ModelFile file;
    file.nodes = {{"top"}, {"bone", 0, {1, 2, 3}, Quaternion::Euler(10, 20, 30)}, {"mesh", 0}};
    file.nodes[2].mesh = mesh;
    file.nodes[2].materials = {Json::Parse(R"({"shader": "Orvane/BasicOutline"})")};
    file.nodes[2].bones = {1};
    file.clips = {std::make_shared<AnimationClip>(
        AnimationClip{"walk",
                      2,
                      true,
                      {{"bone", AnimationClip::Channel::Position, {0, 2}, {{1, 2, 3}, {4, 5, 6}}}},
                      {{"Step", 0.5f}}})};
    return file;
}

TEST(ModelFileTest, WrittenModelReadsBackTheSame) {
    const ModelFile written = Small(), read = ModelFile::Read(written.Write());
    ASSERT_EQ(read.nodes.size(), 3u);
    EXPECT_EQ(read.nodes[1].position, written.nodes[1].position);
    EXPECT_EQ(read.nodes[1].rotation, written.nodes[1].rotation);
    EXPECT_EQ(read.nodes[2].bones, written.nodes[2].bones);
    EXPECT_EQ(read.nodes[2].materials, written.nodes[2].materials);
    const ModelMesh &got = *read.nodes[2].mesh, &wanted = *written.nodes[2].mesh;
    EXPECT_EQ(got.subMeshes, wanted.subMeshes);
    EXPECT_EQ(got.fewerTriangles, wanted.fewerTriangles);
    EXPECT_EQ(std::memcmp(&got.vertices[0], &wanted.vertices[0], sizeof(Vector3)), 0);
    EXPECT_EQ(got.vertices[0].uv, wanted.vertices[0].uv);
    EXPECT_EQ(got.vertices[0].color, wanted.vertices[0].color);
    EXPECT_EQ(got.bindPoses[0].Point({1, 1, 1}), wanted.bindPoses[0].Point({1, 1, 1}));
    const AnimationClip& clip = *read.clips.at(0);
    EXPECT_EQ(clip.length, 2);
    EXPECT_TRUE(clip.loops);
    EXPECT_EQ(clip.events, written.clips[0]->events);
    EXPECT_EQ(clip.tracks.at(0).values, written.clips[0]->tracks[0].values);
}

TEST(ModelFileTest, DamagedFileIsRefusedOrHarmless) {
    const std::string sound = Small().Write();
    int refused = 0;
    for (size_t at = 0; at < sound.size(); at++) {
        std::string bytes = sound;
        bytes[at] = std::isdigit(static_cast<unsigned char>(bytes[at])) ? "97"[at % 2] : static_cast<char>(~bytes[at]);
        try {
            const ModelFile file = ModelFile::Read(bytes);
            for (const ModelFile::Node& node : file.nodes) {
                for (const int bone : node.bones) ASSERT_LT(bone, std::ssize(file.nodes));
                for (size_t i = 0; node.mesh && i < node.mesh->subMeshes.size(); i++)
                    for (const auto* triangles : {&node.mesh->subMeshes[i], &node.mesh->fewerTriangles[i]})
                        for (const unsigned corner : *triangles) ASSERT_LT(corner, node.mesh->vertices.size());
            }
        } catch (const FormatError&) {
            refused++;
        }
    }
    EXPECT_GT(refused, 1000);
    for (const size_t length : {size_t{0}, size_t{19}, sound.size() / 2, sound.size() - 1})
        EXPECT_THROW(ModelFile::Read(sound.substr(0, length)), FormatError);
}

/// Returns the file with a changed JSON header.
std::string Changed(const std::string& file, const std::function<std::string(std::string)>& change) {
    uint32_t length;
    std::memcpy(&length, &file[12], sizeof length);
    std::string json = change(file.substr(20, length));
    json.resize((json.size() + 3) / 4 * 4, ' ');
    std::string changed = file.substr(0, 20) + json + file.substr(20 + length);
    for (const auto& [at, value] : {std::pair(8, changed.size()), {12, json.size()}}) {
        const auto number = static_cast<uint32_t>(value);
        std::memcpy(&changed[static_cast<size_t>(at)], &number, sizeof number);
    }
    return changed;
}

TEST(ModelFileTest, SmallFileCantClaimAHugeSize) {
    const std::string deep = Changed(Small().Write(), [](const std::string& json) {
        return R"({"extras":)" + std::string(100'000, '[') + std::string(100'000, ']') + "," + json.substr(1);
    });
    EXPECT_THROW(ModelFile::Read(deep), FormatError);

    ModelFile large = Small();
    const auto mesh = std::make_shared<ModelMesh>();
    mesh->vertices.resize(4000);
    mesh->subMeshes = {{0, 1, 3999}};
    mesh->bindPoses = large.nodes[2].mesh->bindPoses;
    large.nodes[2].mesh = mesh;
    const auto withPrimitives = [&](int count) {
        return Changed(large.Write(), [count](const std::string& json) {
            const std::string before = R"("primitives":[)";
            const size_t first = json.find(before) + before.size(), end = json.find(']', first);
            std::string all = json.substr(first, end - first);
            for (const std::string one = all; count > 1 && all.size() < one.size() * static_cast<size_t>(count);)
                all += "," + one;
            return json.substr(0, first) + all + json.substr(end);
        });
    };
    EXPECT_EQ(ModelFile::Read(withPrimitives(3)).nodes[2].mesh->vertices.size(), 12'000u);
    EXPECT_THROW(ModelFile::Read(withPrimitives(300)), FormatError);
}

} // namespace
