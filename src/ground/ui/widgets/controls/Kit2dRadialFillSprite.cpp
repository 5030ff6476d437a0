#include "ground/ui/widgets/controls/Kit2dRadialFillSprite.h"

#include "engine/Fields.h"
#include "engine/Lerp.h"

#include <numbers>

COMPONENT(Kit2dRadialFillSprite);

void Kit2dRadialFillSprite::NameFields(Fields& f) {
    Kit2dSprite::NameFields(f);
    f("fillAngle", fillAngle);
    f("invertFill", invertFill);
}

void Kit2dRadialFillSprite::SetFillAngle(float fill) { Change(fillAngle, Clamp01(fill)); }

void Kit2dRadialFillSprite::MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const {
    if (fillAngle >= 1) return Kit2dSprite::MakeShape(shape, sprite, size);
    const Vector2 middle{0.5f, 0.5f};
    Vector2 start{0, 0.5f}, end{invertFill ? 0.5f : -0.5f, 0}; // where the clock hand starts and ends, from the middle
    for (float left = fillAngle * 4; left >= 0.001f; left--) {
        const float angle = std::min(left, 1.f) * std::numbers::pi_v<float> / 2;
        const float longer = std::max(std::cos(angle), std::sin(angle));
        const float along = std::cos(angle) / longer, across = std::sin(angle) / longer; // where it meets the edge
        const Vector2 part[] = {middle, middle + start, middle + start + end * across,
                                middle + start * along + end * across};
        Vector2 pixels[4];
        for (int i = 0; i < 4; i++) pixels[i] = {part[i].x * size.x, part[i].y * size.y};
        shape.AddQuad(pixels, part);
        end = std::exchange(start, end) * -1;
    }
}
