#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "ground/core/Singleton.h"

#include <memory>

class Mesh;

/// Lines and boxes over the scene, drawn anew in each frame by whoever has something to show:
///     Overlay::Instance()->OnDraw.Add(this, &GridDrawer::DrawGrid);
class Overlay : public SingletonGameObject<Overlay> {
public:
    Signal<> OnDraw;

    // While OnDraw fires. All lie flat, seen along z.
    Matrix4 matrix; // of what follows, to the world
    Color color;
    void Line(Vector3 from, Vector3 to);
    void WireBox(Vector3 center, Vector3 size);
    void Box(Vector3 center, Vector3 size);

    /// What the last frame has drawn.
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
