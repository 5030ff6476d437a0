#pragma once
#include "engine/Component.h"
#include "engine/draw/Material.h"
#include "engine/models/ModelMesh.h"

using Materials = std::vector<std::shared_ptr<Material>>;

/// Draws a 3D mesh, with a material for each sub-mesh and shaders that have `#pragma model`. Its object's place decides
/// when it is drawn between the sprites. The parts of a figure, which is what an Animation moves, cover each other
/// pixel by pixel; of two figures, one is entirely in front of the other. A material with an "_Outline" above 0 gets a
/// rim.
class ModelRenderer : public Component {
public:
    std::shared_ptr<ModelMesh> mesh;
    int sortingOrder = 0;

    /// The materials, which others may use too.
    const Materials& SharedMaterials() const { return materials; }
    void SetSharedMaterials(Materials shared);
    /// Its own copies of the shared materials, made on first use: changes affect only this renderer.
    const Materials& OwnMaterials();
    std::shared_ptr<Material> OwnMaterial(); // the own copy of the first material; null if there is none

    /// The box around what it draws, in the world.
    virtual ::Bounds Bounds() const;
    /// Whether a camera drew it in this frame or the last.
    bool IsVisible() const;

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    ~ModelRenderer() override;

protected:
    /// From the mesh's space to the world, for the vertices that follow this bone.
    virtual Matrix4 Pose(size_t bone) const;

private:
    friend class ModelQueue;
    size_t BoneCount() const;
    bool IsOpaque() const;
    bool LooksLike(const ModelRenderer& other) const;
    /// The area around all that it draws in its current pose, with its rim. A camera's view reaches from -1 to 1.
    Rect SeenArea(const Matrix4& viewProjection) const;
    /// Whether one unit of its mesh takes less than a quarter of the picture's height.
    bool IsSmall(const Matrix4& viewProjection) const;
    /// Draws the copies, which include this renderer and look like it. Together they have no more bones than a mesh may
    /// have.
    void Draw(std::span<ModelRenderer* const> copies, const Matrix4& viewProjection, float roomForRims);

    Materials materials;
    bool owned = false;
    int drawnInFrame = -2;
    Vector2 depths{1, 0}; // scale and offset of the camera's depths
    Vector2 shift;        // moves the model within the picture, which is 2 wide and high
    unsigned poseBuffer = 0;
};

/// Makes all models below its object one figure, though several Animations move them.
class FigureOfParts : public Component {
public:
    void OnWake() override;
    void OnDestroy() override;
};

/// A mesh that follows bones; the GPU deforms it.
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
