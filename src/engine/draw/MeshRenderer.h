#pragma once
#include "engine/Component.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"

/// Draws a mesh with a material where its object stands. It holds the mesh itself: there is no other component for it.
/// A camera draws by sorting order, then by the material's render queue, then from far to near: what lies 0.0001 nearer
/// is drawn over the rest.
class MeshRenderer : public Component {
public:
    std::shared_ptr<Mesh> mesh;
    int sortingOrder = 0;

    /// The material that others may use too.
    const std::shared_ptr<Material>& SharedMaterial() const { return material; }
    void SetSharedMaterial(std::shared_ptr<Material> shared);
    /// A material of its own, copied from the shared one when first asked for: changes show on this renderer only.
    const std::shared_ptr<Material>& OwnMaterial();

    /// The box around what it draws, in the world.
    ::Bounds Bounds() const;

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    /// Set by one that reports each change of its vertices to VisibleRenderers, and so may come to rest.
    bool tellsOfChanges = false;

private:
    friend class DrawList;
    friend class VisibleRenderers;
    std::shared_ptr<Material> material;
    bool owned = false, resting = false, changed = true;
    size_t place = 0;
};
