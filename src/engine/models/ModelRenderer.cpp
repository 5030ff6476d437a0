#include "engine/models/ModelRenderer.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ShaderDetail.h"
#include "engine/models/ModelColors.h"
#include "engine/models/ModelQueue.h"

#include <GLES3/gl3.h>

COMPONENT(ModelRenderer);
COMPONENT(SkinnedMeshRenderer);
COMPONENT(FigureOfParts);

void ModelRenderer::NameFields(Fields& f) {
    f("mesh", mesh);
    f("materials", materials);
    f("sortingOrder", sortingOrder);
}

void FigureOfParts::OnWake() { ModelQueue::AddFigure(Object()); }
void FigureOfParts::OnDestroy() { ModelQueue::RemoveFigure(Object()); }

void ModelRenderer::OnEnable() { ModelQueue::Add(this); }
void ModelRenderer::OnDisable() { ModelQueue::Remove(this); }

ModelRenderer::~ModelRenderer() {
    if (poseBuffer) glDeleteBuffers(1, &poseBuffer);
}

void ModelRenderer::SetSharedMaterials(Materials shared) {
    materials = std::move(shared);
    owned = false;
}

const Materials& ModelRenderer::OwnMaterials() {
    if (!std::exchange(owned, true))
        for (auto& each : materials)
            if (each) each = std::make_shared<Material>(*each);
    return materials;
}

std::shared_ptr<Material> ModelRenderer::OwnMaterial() { return materials.empty() ? nullptr : OwnMaterials()[0]; }

Bounds ModelRenderer::Bounds() const { return TransformBounds(Object().Matrix(), mesh ? mesh->bounds : ::Bounds{}); }
bool ModelRenderer::IsVisible() const { return drawnInFrame >= Clock::FrameCount() - 1; }
Matrix4 ModelRenderer::Pose(size_t) const { return Object().Matrix(); }

static bool Mirrors(const Matrix4& m) {
    return Dot(Cross(m.Direction({1, 0, 0}), m.Direction({0, 1, 0})), m.Direction({0, 0, 1})) < 0;
}

static bool Alike(const std::shared_ptr<Material>& a, const std::shared_ptr<Material>& b) {
    return a == b || (a && b && a->LooksLike(*b));
}

size_t ModelRenderer::BoneCount() const { return std::clamp<size_t>(mesh->bindPoses.size(), 1, ModelMesh::MaxBones); }

bool ModelRenderer::IsOpaque() const {
    return std::ranges::all_of(materials,
                               [](const auto& each) { return each && each->shader && each->shader->IsOpaque(); });
}

/// Whether the materials differ only in the colours that each copy in a draw call can have for itself (ModelColors).
static bool AlikeButForColors(const std::shared_ptr<Material>& a, const std::shared_ptr<Material>& b) {
    if (a == b) return true;
    if (!a || !b || !a->shader || a->shader != b->shader || a->shader->Uniforms().empty())
        return false; // the shader has no uniforms yet, as it hasn't been used
    return std::ranges::all_of(a->shader->Uniforms(), [&](const Shader::Uniform& each) {
        return each.textureUnit >= 0 ? a->GetTexture(each.name) == b->GetTexture(each.name)
                                     : a->GetFloat(each.name) == b->GetFloat(each.name);
    });
}

bool ModelRenderer::LooksLike(const ModelRenderer& other) const {
    return mesh == other.mesh && Mirrors(Object().Matrix()) == Mirrors(other.Object().Matrix()) &&
           std::ranges::equal(materials, other.materials, AlikeButForColors);
}

bool ModelRenderer::IsSmall(const Matrix4& viewProjection) const {
    const Matrix4 seen = viewProjection * Pose(0);
    return !Camera::IsInPerspective(viewProjection) && Vector3{seen[1][0], seen[1][1], seen[1][2]}.Length() < 2 * 0.25f;
}

Rect ModelRenderer::SeenArea(const Matrix4& viewProjection) const {
    constexpr Rect all{-1, -1, 2, 2};
    if (Camera::IsInPerspective(viewProjection)) return all;
    Vector2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
    for (size_t i = 0; i < BoneCount(); i++) {
        const ::Bounds& own = mesh->BoundsOfBones()[i];
        if (!(own.extents.x >= 0)) continue; // no vertex follows this bone
        const ::Bounds seen = TransformBounds(viewProjection * Pose(i), own);
        low = {std::min(low.x, seen.Min().x), std::min(low.y, seen.Min().y)};
        high = {std::max(high.x, seen.Max().x), std::max(high.y, seen.Max().y)};
    }
    float rim = 0;
    for (const auto& each : materials)
        // the distance by which the shader enlarges the mesh for its rim
        if (each) rim = std::max(rim, each->GetFloat("_Outline") * 2.75f);
    const auto length = [&](int row) {
        return Vector3{viewProjection[row][0], viewProjection[row][1], viewProjection[row][2]}.Length();
    };
    const Vector2 reach{rim * length(0), rim * length(1)};
    return low.x <= high.x ? RectBetween(low - reach, high + reach) : Rect{};
}

void ModelRenderer::Draw(std::span<ModelRenderer* const> copies, const Matrix4& viewProjection,
                         float roomForRims) {
    constexpr size_t most = ModelQueue::MostCopies;
    struct Poses {
        float rows[ModelMesh::MaxBones][3][4];
        std::array<float, 4> depths[most];
    } poses;
    struct Colors { // the same layout as in the shader
        Color ofCopy[1024];
    } colors;
    static_assert(most * std::size(ModelColors) <= std::size(colors.ofCopy));
    size_t count = 0, copy = 0;
    for (ModelRenderer* each : copies) {
        poses.depths[copy++] = {each->depths.x, each->depths.y, each->shift.x, each->shift.y};
        for (size_t i = 0; i < BoneCount(); i++)
            std::memcpy(poses.rows[count++], each->Pose(i).m, sizeof poses.rows[0]);
    }
    if (!poseBuffer) glGenBuffers(1, &poseBuffer);
    const size_t end = std::min(materials.size(), mesh->subMeshes.size());
    const auto write = [](size_t to, const void* from, size_t size) {
        glBufferSubData(GL_UNIFORM_BUFFER, static_cast<GLintptr>(to), static_cast<GLsizeiptr>(size), from);
    };
    // The buffer contains the poses, then the colours for each sub-mesh. It is allocated anew each time, as the GPU may
    // still be reading the last frame's data.
    glBindBuffer(GL_UNIFORM_BUFFER, poseBuffer);
    glBufferData(GL_UNIFORM_BUFFER, static_cast<GLsizeiptr>(sizeof(Poses) + end * sizeof(Colors)), nullptr,
                 GL_STREAM_DRAW);
    glBindBufferRange(GL_UNIFORM_BUFFER, 0, poseBuffer, 0, sizeof(Poses));
    write(0, poses.rows, count * sizeof poses.rows[0]);
    write(offsetof(Poses, depths), poses.depths, copy * sizeof poses.depths[0]);

    constexpr GLuint counts = 6; // the location of this input in the vertex shader
    const bool isSmall =
        std::ranges::all_of(copies, [&](const ModelRenderer* each) { return each->IsSmall(viewProjection); });
    const size_t vertexCount = mesh->Bind(isSmall);
    glFrontFace(Mirrors(Object().Matrix()) ? GL_CCW : GL_CW);
    // how far the rim lies behind the model; a large figure has thinner lines within its shape (FigurePicture)
    const float rimLiesBack = isSmall ? 16 : 60;
    glVertexAttrib4f(counts, static_cast<float>(vertexCount), static_cast<float>(BoneCount()), rimLiesBack, roomForRims);
    for (size_t from = 0, to; from < end; from = to) {
        to = from + 1;
        const Material* material = materials[from].get();
        if (!material || !material->shader || !material->shader->IsForModels()) continue;
        if (!material->Use(viewProjection)) continue;
        const bool withRim = material->GetFloat("_Outline") > 0 && *ShaderDetail::Maximum >= ShaderDetail::WithRims;
        const auto goesOn = [&](const ModelRenderer* each) {
            return Alike(each->materials[to], each->materials[from]);
        };
        while (withRim && to < end && std::ranges::all_of(copies, goesOn)) to++;

        size_t color = 0;
        for (const ModelRenderer* each : copies)
            for (const char* name : ModelColors) colors.ofCopy[color++] = each->materials[from]->GetColor(name);
        const size_t place = sizeof(Poses) + from * sizeof(Colors);
        write(place, colors.ofCopy, color * sizeof(Color));
        glBindBufferRange(GL_UNIFORM_BUFFER, 1, poseBuffer, static_cast<GLintptr>(place), sizeof(Colors));
        mesh->Draw(from, to, withRim, isSmall, copies.size());
    }
}

void SkinnedMeshRenderer::NameFields(Fields& f) {
    ModelRenderer::NameFields(f);
    f("bones", bones);
    f("rootBone", rootBone);
    f("boundsCenter", localBounds.center);
    f("boundsExtents", localBounds.extents);
}

const Matrix4& SkinnedMeshRenderer::RootMatrix() const { return (rootBone ? *rootBone : Object()).Matrix(); }

void SkinnedMeshRenderer::FitLocalBounds() {
    localBounds = TransformBounds(RootMatrix().Inverse(), ModelRenderer::Bounds());
}

Bounds SkinnedMeshRenderer::Bounds() const { return TransformBounds(RootMatrix(), localBounds); }

Matrix4 SkinnedMeshRenderer::Pose(size_t bone) const {
    const SceneObject* object = bone < std::min(bones.size(), mesh->bindPoses.size()) ? bones[bone].Get() : nullptr;
    return object ? object->Matrix() * mesh->bindPoses[bone] : Object().Matrix();
}
