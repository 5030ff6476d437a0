#pragma once
#include "engine/Component.h"
#include "engine/draw/Material.h"
#include "engine/models/ModelMesh.h"

using Materials = std::vector<std::shared_ptr<Material>>;

/// Draws a 3D mesh. Each sub-mesh has its own material, whose shader must have `#pragma model`. All models below an
/// Animation form one figure. Its position decides between which sprites it is drawn. Its parts cover each other pixel
/// by pixel; of two figures, one is entirely in front of the other. A material with an "_Outline" above 0 adds a rim,
/// which is an outline.
class ModelRenderer : public Component {
public:
    std::shared_ptr<ModelMesh> mesh;
    int sortingOrder = 0;

    /// The materials, which others may use too.
    const Materials& SharedMaterials() const { return materials; }
    void SetSharedMaterials(Materials shared);
    /// Its own copies of the shared materials, made on first use: changes affect only this renderer.
    const Materials& OwnMaterials();
    std::shared_ptr<Material> OwnMaterial(); // its own copy of the first material; null if it has no materials

    /// The box around the model in the world.
    virtual ::Bounds Bounds() const;
    /// Whether a camera drew it in this frame or the last.
    bool IsVisible() const;

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    ~ModelRenderer() override;

protected:
    /// The matrix from the mesh's space to the world, for the vertices that follow this bone.
    virtual Matrix4 Pose(size_t bone) const;

private:
    friend class ModelQueue;
    size_t BoneCount() const;
    bool IsOpaque() const;
    bool LooksLike(const ModelRenderer& other) const;
    /// The area around the model in its current pose, including its rim. The camera's view goes from -1 to 1.
    Rect SeenArea(const Matrix4& viewProjection) const;
    /// Whether one unit of the mesh takes less than a quarter of the view's height.
    bool IsSmall(const Matrix4& viewProjection) const;
    /// Draws all `copies` together. They include this renderer, and the others look like it. In total they have at most
    /// ModelMesh::MaxBones bones.
    void Draw(std::span<ModelRenderer* const> copies, const Matrix4& viewProjection, float roomForRims);

    Materials materials;
    bool owned = false;
    int drawnInFrame = -2;
    Vector2 depths{1, 0}; // scale and offset that fit the model into its figure's part of the depth range
    Vector2 shift;        // moves the model within the FigurePicture, which is 2 wide and 2 high
    unsigned poseBuffer = 0;
};

/// Makes all models below its object one figure, even if several Animations move them.
class FigureOfParts : public Component {
public:
    void OnWake() override;
    void OnDestroy() override;
};

/// Draws a mesh that follows bones; the GPU deforms it.
class SkinnedMeshRenderer : public ModelRenderer {
public:
    std::vector<Ref<SceneObject>> bones; // one for each bind pose of the mesh
    Ref<SceneObject> rootBone;
    ::Bounds localBounds; // in the root bone's space

    /// Sets the local bounds to those of the undeformed mesh.
    void FitLocalBounds();

    ::Bounds Bounds() const override;
    void NameFields(Fields& f) override;

private:
    Matrix4 Pose(size_t bone) const override;
    const Matrix4& RootMatrix() const;
};
