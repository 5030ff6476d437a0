#include "game/director/ScreenFilter.h"

#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(ScreenFilter);

void ScreenFilter::Cover(Ref<Kit2dCamera> camera, float zAxis) {
    Object().SetParent(&camera->Object(), false);
    Object().SetLocalPosition({0, 0, zAxis});
    const auto fit = [this](Rect screen, Rect, Rect, Rect) { SetDimensions(SizeOf(screen) * PixelsPerUnit); };
    camera->OnScreenExtentsChange.Add(this, fit);
    fit(camera->ScreenExtents(), {}, {}, {});
}

void ScreenFilter::SetHole(Rect world) {
    hole = RectAround((CenterOf(world) - Object().Position().XY()) * PixelsPerUnit, SizeOf(world) * PixelsPerUnit);
    Build();
}

void ScreenFilter::CloseHole() {
    if (std::exchange(hole, std::nullopt)) Build();
}

void ScreenFilter::MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const {
    constexpr float solid = 0.03f;
    if (!hole) return shape.AddQuad(RectBetween({}, size), {solid, solid, 0, 0});

    // Each half of the picture is mostly outside the hole. Its solid border is stretched to the edge of the screen.
    constexpr float part[] = {solid, solid, 0.5f, 0.5f, 1 - solid, 1 - solid};
    const auto cuts = [](float low, float high, float length, float picture) {
        const float outside = picture * 0.4f, inside = std::min(picture * 0.1f, (high - low) / 2);
        return std::array{std::min(0.f, low - outside), low - outside,  low + inside,
                          high - inside,                high + outside, std::max(length, high + outside)};
    };
    const auto x = cuts(hole->x + size.x / 2, hole->Right() + size.x / 2, size.x, sprite.size.x);
    const auto y = cuts(hole->y + size.y / 2, hole->Top() + size.y / 2, size.y, sprite.size.y);
    for (int row = 0; row < 5; row++)
        for (int column = 0; column < 5; column++)
            shape.AddQuad(RectBetween({x[column], y[row]}, {x[column + 1], y[row + 1]}),
                          RectBetween({part[column], part[row]}, {part[column + 1], part[row + 1]}));
}
