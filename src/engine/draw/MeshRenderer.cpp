#include "engine/draw/MeshRenderer.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "engine/draw/VisibleRenderers.h"

COMPONENT(MeshRenderer);

void MeshRenderer::NameFields(Fields& f) {
    f("mesh", mesh);
    f("material", material);
    f("sortingOrder", sortingOrder);
}

void MeshRenderer::OnEnable() { VisibleRenderers::Add(this); }
void MeshRenderer::OnDisable() { VisibleRenderers::Remove(this); }

void MeshRenderer::SetSharedMaterial(std::shared_ptr<Material> shared) {
    material = std::move(shared);
    owned = false;
}

const std::shared_ptr<Material>& MeshRenderer::OwnMaterial() {
    if (material && !owned) {
        material = std::make_shared<Material>(*material);
        owned = true;
    }
    return material;
}

Bounds MeshRenderer::Bounds() const {
    const ::Bounds own = mesh ? mesh->Bounds() : ::Bounds{};
    const Matrix4& m = Object().Matrix();
    const auto reach = [&](int row) {
        return std::fabs(m[row][0]) * own.extents.x + std::fabs(m[row][1]) * own.extents.y +
               std::fabs(m[row][2]) * own.extents.z;
    };
    return {m.Point(own.center), {reach(0), reach(1), reach(2)}};
}
