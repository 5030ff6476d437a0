#pragma once
#include "engine/Component.h"
#include "engine/draw/Material.h"
#include "engine/models/ModelMesh.h"

using Materials = std::vector<std::shared_ptr<Material>>;

/// Draws a solid mesh, a material for each sub-mesh, with a shader that says `#pragma model`. It takes its turn among
/// the sprites by where its object stands. The parts of a figure, which is what an Animation moves, cover each other
/// pixel by pixel; of two figures one lies wholly before the other. A material with an "_Outline" above 0 is drawn with
/// a rim.
class ModelRenderer : public Component {
public:
    std::shared_ptr<ModelMesh> mesh;
    int sortingOrder = 0;

    /// The materials that others may use too.
    const Materials& SharedMaterials() const { return materials; }
    void SetSharedMaterials(Materials shared);
    /// Its own, copied from the shared ones when first asked for: changes show on this renderer only.
    const Materials& OwnMaterials();
    std::shared_ptr<Material> OwnMaterial(); // the first, if there is one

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
    /// Around all that it draws as it stands now, rim and all, where a camera's sight reaches from -1 to 1.
    Rect SeenArea(const Matrix4& viewProjection) const;
    /// Whether a metre of its mesh takes less than a quarter of the picture's height.
    bool IsSmall(const Matrix4& viewProjection) const;
    /// Those that look like it, itself among them, with no more bones together than a mesh may have.
    void Draw(std::span<ModelRenderer* const> copies, const Matrix4& viewProjection, float roomForRims);

    Materials materials;
    bool owned = false;
    int drawnInFrame = -2;
    Vector2 depths{1, 0}; // the camera's depths are stretched by x and moved by y
    Vector2 shift;        // within the picture, which is 2 wide and high
    unsigned poseBuffer = 0;
};

/// All models below its object are one figure, though several Animations move them.
class FigureOfParts : public Component {
public:
    void OnWake() override;
    void OnDestroy() override;
};

/// A mesh that follows bones, bent on the graphics processor.
class SkinnedMeshRenderer : public ModelRenderer {
public:
    std::vector<Ref<SceneObject>> bones; // one for each bind pose of the mesh
    Ref<SceneObject> rootBone;
    ::Bounds localBounds; // in the root bone's space

    /// Makes the local bounds those of the mesh as it stands unbent.
    void FitLocalBounds();

    ::Bounds Bounds() const override;
    void NameFields(Fields& f) override;

private:
    Matrix4 Pose(size_t bone) const override;
    const Matrix4& RootMatrix() const;
};
