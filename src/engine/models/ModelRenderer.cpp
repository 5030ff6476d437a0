#include "engine/models/ModelRenderer.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "engine/draw/ShaderDetail.h"
#include "engine/models/ModelQueue.h"

#include <GLES3/gl3.h>

COMPONENT(ModelRenderer);
COMPONENT(SkinnedMeshRenderer);

void ModelRenderer::NameFields(Fields& f) {
    f("mesh", mesh);
    f("materials", materials);
    f("sortingOrder", sortingOrder);
}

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

void ModelRenderer::Draw(const Matrix4& viewProjection) {
    drawnInFrame = Clock::FrameCount();
    float rows[ModelMesh::MaxBones][3][4];
    const size_t count = std::clamp<size_t>(mesh->bindPoses.size(), 1, ModelMesh::MaxBones);
    for (size_t i = 0; i < count; i++) std::memcpy(rows[i], Pose(i).m, sizeof rows[i]);
    if (!poseBuffer) glGenBuffers(1, &poseBuffer);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, poseBuffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof rows, nullptr, GL_STREAM_DRAW); // afresh: the last frame may still read it
    glBufferSubData(GL_UNIFORM_BUFFER, 0, static_cast<GLsizeiptr>(count * sizeof rows[0]), rows);

    constexpr GLuint outlinePass = 6; // an input of the vertex shader
    mesh->Bind();
    glFrontFace(Mirrors(Object().Matrix()) ? GL_CCW : GL_CW);
    for (size_t i = 0; i < std::min(materials.size(), mesh->subMeshes.size()); i++) {
        const Material* material = materials[i].get();
        if (!material || !material->shader || !material->shader->IsForModels()) continue;
        if (!material->Use(viewProjection)) continue;
        glCullFace(GL_BACK);
        glVertexAttrib1f(outlinePass, 0);
        mesh->Draw(i);
        if (material->GetFloat("_Outline") <= 0 || *ShaderDetail::Maximum < ShaderDetail::WithRims) continue;
        // The rim is the far side of a slightly swollen copy.
        glCullFace(GL_FRONT);
        glVertexAttrib1f(outlinePass, 1);
        mesh->Draw(i);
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
