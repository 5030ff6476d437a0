#pragma once
#include "engine/Component.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"

/// Draws a mesh with a material at its object's place. A camera draws the meshes by sorting order, then by the
/// material's render queue, then from far to near. A mesh that is only 0.0001 nearer already covers the others.
class MeshRenderer : public Component {
public:
    std::shared_ptr<Mesh> mesh;
    int sortingOrder = 0;

    /// The material, which others may use too.
    const std::shared_ptr<Material>& SharedMaterial() const { return material; }
    void SetSharedMaterial(std::shared_ptr<Material> shared);
    /// Its own copy of the shared material, made on first use: changes affect only this renderer.
    const std::shared_ptr<Material>& OwnMaterial();

    /// The box around what it draws, in the world.
    ::Bounds Bounds() const;

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    /// Set this if you call VisibleRenderers::Changed after each change of the vertices: then the renderer isn't
    /// checked in every frame.
    bool tellsOfChanges = false;

private:
    friend class DrawList;
    friend class VisibleRenderers;
    std::shared_ptr<Material> material;
    bool owned = false, resting = false, changed = true;
    size_t place = 0;
};
