/*
 * Builds flat meshes that write a value to the stencil buffer. The rectangle and the circle each
 * compute vertices and triangles in UpdateMesh and hand them to SetShape, which sets up the
 * renderer on first use and afterwards only refills the same mesh. Both Reshape methods change the
 * fields and then rebuild the mesh, whereas code that sets the fields directly has to call
 * UpdateMesh itself.
 */
#include "ground/ui/widgets/toolkit/StencilMasks.h"

#include "engine/Numbers.h"
#include "engine/Pixels.h"
#include "engine/draw/MeshRenderer.h"

#include <numbers>

COMPONENT(MyUIStencilMask);
COMPONENT(MyUICircleStencilMask);

void StencilMask::NameFields(Fields& f) {
    f("stencilValue", stencilValue);
    f("isMaterialInstanciated", isMaterialInstanciated);
}

void StencilMask::SetShape(std::span<const Vector3> vertices, std::span<const int> triangles) {
    if (!meshRenderer) {
        meshRenderer = Object().Get<MeshRenderer>();
        if (!meshRenderer) meshRenderer = Object().Add<MeshRenderer>();
        meshRenderer->mesh = std::make_shared<Mesh>();
        // A copy of a mask in use must not share the original's material.
        isMaterialInstanciated |= !meshRenderer->SharedMaterial();
        // A material that was already on the renderer stays in place, unless the saved flag says
        // that a mask made it.
        if (isMaterialInstanciated) meshRenderer->SetSharedMaterial(std::make_shared<Material>("Hidden/StencilWriter"));
        UpdateMaterialProp();
    }
    meshRenderer->mesh->SetVertices(vertices);
    meshRenderer->mesh->SetTriangles(triangles);
}

void StencilMask::UpdateMaterialProp() {
    // A material from elsewhere may be shared with other objects, so its stencil value is left
    // alone. Before the first SetShape there is no renderer yet; SetShape calls this again.
    if (isMaterialInstanciated && meshRenderer) meshRenderer->SharedMaterial()->SetInt("_Stencil", stencilValue);
}

void MyUIStencilMask::NameFields(Fields& f) {
    StencilMask::NameFields(f);
    InPixels(f, "center", center);
    InPixels(f, "size", size);
}

void MyUIStencilMask::Reshape(Vector3 dCenter, Vector3 dSize) {
    center = center + dCenter;
    size = size + dSize;
    UpdateMesh();
}

void MyUIStencilMask::UpdateMesh() {
    const Vector3 right{size.x / 2, 0, 0}, up{0, size.y / 2, 0};
    // The corners are top left, top right, bottom left and bottom right. Both triangles run
    // counterclockwise, like those of the circle.
    SetShape(std::array{center - right + up, center + right + up, center - right - up, center + right - up},
             std::array{0, 2, 1, 1, 2, 3});
}

void MyUICircleStencilMask::NameFields(Fields& f) {
    StencilMask::NameFields(f);
    InPixels(f, "radius", radius);
}

void MyUICircleStencilMask::Reshape(float newRadius) {
    radius = newRadius;
    UpdateMesh();
}

void MyUICircleStencilMask::UpdateMesh() {
    constexpr float circle = 2 * std::numbers::pi_v<float>;
    // One triangle for about five units of the rim. A radius of 1 would give one, so the lower
    // limit makes it 3, the fewest that enclose an area.
    const int count = std::clamp(ToInt(radius * circle / 5), 3, 4096);
    // Vertex 0 is the centre, so rim point i has the index i + 1.
    std::vector<Vector3> vertices(1);
    std::vector<int> triangles;
    for (int i = 0; i < count; i++) {
        const float angle = circle * static_cast<float>(i) / static_cast<float>(count);
        vertices.push_back({radius * std::cos(angle), radius * std::sin(angle), 0});
        // The remainder closes the circle: with 3 points, the last triangle is 0, 3, 1.
        triangles.insert(triangles.end(), {0, i + 1, (i + 1) % count + 1});
    }
    SetShape(vertices, triangles);
}
