#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "ground/core/Singleton.h"

#include <memory>

class Mesh;

/// Draws lines and boxes over the scene. They only last for one frame, so draw them again each time OnDraw fires:
///     Overlay::Instance()->OnDraw.Add(this, &GridDrawer::DrawGrid);
class Overlay : public SingletonGameObject<Overlay> {
public:
    Signal<> OnDraw;

    // Only use these while OnDraw fires. Everything is flat, as seen along z.
    Matrix4 matrix; // converts what you draw next to world space
    Color color;
    void Line(Vector3 from, Vector3 to);
    void WireBox(Vector3 center, Vector3 size);
    void Box(Vector3 center, Vector3 size);

    /// Counts for the last frame.
    size_t BoxCount() const { return boxes; }
    size_t LineCount() const { return lines; }

    void OnWake() override;
    void OnLateFrame() override;

private:
    void Quad(const Vector3 (&corners)[4]);
    std::shared_ptr<Mesh> mesh;
    std::vector<Vector3> vertices;
    std::vector<Color> colors;
    size_t boxes = 0, lines = 0;
};
