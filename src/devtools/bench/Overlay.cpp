/*
 * Gathers flat quads during a late frame and uploads them as one mesh. OnLateFrame empties the
 * buffers and fires OnDraw, whose listeners call Line, WireBox and Box; then it appends the debug
 * lines and rebuilds the mesh. Each quad adds four entries to both vertices and colors, which the
 * index loop relies on.
 */
#include "devtools/bench/Overlay.h"

#include "engine/draw/DebugLines.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Texture.h"

COMPONENT(Overlay);

static constexpr float LineWidth = 0.015f; // about a pixel
static constexpr int InFront = 30000;      // in front of all sorted renderers

void Overlay::OnWake() {
    mesh = std::make_shared<Mesh>("Overlay");
    const auto renderer = Object().Add<MeshRenderer>();
    renderer->mesh = mesh;
    renderer->sortingOrder = InFront;
    renderer->SetSharedMaterial(std::make_shared<Material>("Sprite", Texture::White()));
}

void Overlay::Quad(const Vector3 (&corners)[4]) {
    vertices.insert(vertices.end(), std::begin(corners), std::end(corners));
    colors.insert(colors.end(), 4, color);
}

void Overlay::Line(Vector3 from, Vector3 to) {
    from = matrix.Point(from);
    to = matrix.Point(to);
    const Vector3 along = to - from;
    const float length = along.XY().Length();
    // A line that runs only along z has no direction in the plane, and its length of 0 would be a
    // divisor below.
    if (length <= 0) return;
    lines++;
    // Perpendicular to the line and half its width long: from (0, 0) to (3, 0) it is (0, 0.0075).
    const Vector3 aside = Vector3{-along.y, along.x} * (LineWidth / 2 / length);
    Quad({from - aside, from + aside, to + aside, to - aside});
}

// Counts as four lines, not as a box.
void Overlay::WireBox(Vector3 center, Vector3 size) {
    const float x = size.x / 2, y = size.y / 2;
    const Vector3 corners[] = {{-x, -y}, {-x, y}, {x, y}, {x, -y}};
    for (int i = 0; i < 4; i++) Line(center + corners[i], center + corners[(i + 1) % 4]);
}

void Overlay::Box(Vector3 center, Vector3 size) {
    const float x = size.x / 2, y = size.y / 2;
    const auto at = [&](float dx, float dy) { return matrix.Point(center + Vector3{dx, dy}); };
    boxes++;
    Quad({at(-x, -y), at(-x, y), at(x, y), at(x, -y)});
}

void Overlay::OnLateFrame() {
    vertices.clear();
    colors.clear();
    boxes = lines = 0;
    OnDraw();
    // Otherwise the matrix that a listener set last would also move the debug lines.
    matrix = {};
    for (const DebugLines::Line& each : DebugLines::Shown()) {
        color = each.color;
        Line(each.from, each.to);
    }
    std::vector<int> corners;
    // Splits each quad into two triangles: first = 4 gives 4, 5, 6 and 4, 6, 7.
    for (int first = 0; first < std::ssize(vertices); first += 4)
        for (const int corner : {0, 1, 2, 0, 2, 3}) corners.push_back(first + corner);
    mesh->Clear();
    mesh->SetVertices(vertices);
    mesh->SetTextureCoordinates(std::vector<Vector2>(vertices.size()));
    mesh->SetColors(colors);
    mesh->SetTriangles(corners);
}
