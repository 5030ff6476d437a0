#include "engine/draw/ClipRect.h"

#include "engine/PerRun.h"
#include "engine/Pixels.h"
#include "engine/SceneObject.h"

COMPONENT(ClipRect);

static PerRun<std::vector<const ClipRect*>> switchedOn; // all enabled ClipRects: a few at most

void ClipRect::NameFields(Fields& f) {
    InPixels(f, "center", center);
    InPixels(f, "size", size);
}

void ClipRect::OnEnable() { switchedOn->push_back(this); }
void ClipRect::OnDisable() { std::erase(*switchedOn, this); }

const ClipRect* ClipRect::Of(const SceneObject& object) {
    if (switchedOn->empty()) return nullptr;
    for (const SceneObject* above = &object; above; above = above->Parent().Get())
        for (const ClipRect* each : *switchedOn)
            if (&each->Object() == above) return each;
    return nullptr;
}

Rect ClipRect::WorldRect() const {
    const Vector2 low = center - size / 2, high = center + size / 2;
    const Vector3 a = Object().Matrix().Point({low.x, low.y, 0}), b = Object().Matrix().Point({high.x, high.y, 0});
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::fabs(b.x - a.x), std::fabs(b.y - a.y)};
}

Rect ClipRect::VisibleRect() const {
    const ClipRect* outer = Object().Parent() ? Of(*Object().Parent()) : nullptr;
    if (!outer) return WorldRect();
    const Rect a = WorldRect(), b = outer->VisibleRect();
    const float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
    return {left, bottom, std::max(0.f, std::min(a.Right(), b.Right()) - left),
            std::max(0.f, std::min(a.Top(), b.Top()) - bottom)};
}
