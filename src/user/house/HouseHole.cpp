/*
 * Builds a rectangle of two triangles around the object's origin, with a material that cuts the
 * hole, both on waking and on resizing.
 */
#include "user/house/HouseHole.h"

#include "engine/Fields.h"

#include <array>

COMPONENT(HouseHole);

void HouseHole::NameFields(Fields& f) {
    MeshRenderer::NameFields(f);
    f("size", size);
}

void HouseHole::Fit(Vector2 newSize) {
    size = newSize;
    const float x = size.x / 2, y = size.y / 2;
    mesh = std::make_shared<Mesh>();
    mesh->SetVertices(std::array<Vector3, 4>{{{-x, -y, 0}, {-x, y, 0}, {x, y, 0}, {x, -y, 0}}});
    mesh->SetTriangles(std::array{0, 1, 2, 2, 3, 0});
    // A material that was set before is kept.
    if (!SharedMaterial()) SetSharedMaterial(std::make_shared<Material>("Orvane/HouseHole"));
}
