#include "ground/ui/widgets/toolkit/MyUILayoutEventListener.h"

#include "engine/BoxCollider.h"
#include "engine/EventWires.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/layout/MyUILayout.h"

COMPONENT(MyUILayoutEventListener);

void MyUILayoutEventListener::NameFields(Fields& f) {
    using Self = MyUILayoutEventListener;
    InPixels(f, "rectPadding", rectPadding);
    f("setPosAnchor", setPosAnchor);
    ValueAction<Rect>(f, "SetSpriteDimmension", this, &Self::SetSpriteDimmension);
    ValueAction<Rect>(f, "SetPos", this, &Self::SetPos);
    ValueAction<Rect>(f, "SetMyUIBounds", this, &Self::SetMyUIBounds);
    ValueAction<Vector2>(f, "SetSpriteDimmension", this, &Self::SetSpriteDimmension);
    ValueAction<Vector2>(f, "SetMyUILayout", this, &Self::SetMyUILayout);
    ValueAction<Vector2>(f, "SetBoxColliderSize", this, &Self::SetBoxColliderSize);
}

/// Converts a size to the lengths along a layout's line and across it.
static std::pair<float, float> AlongAndAcross(const MyUILayout& layout, Vector2 size) {
    return layout.lineDir == MyUILayout::Direction::Right ? std::pair(size.x, size.y) : std::pair(size.y, size.x);
}

Rect MyUILayoutEventListener::GetRectWithPadding(Rect rect, Vector2 padding) {
    return {rect.x - padding.x, rect.y - padding.y, rect.width + 2 * padding.x, rect.height + 2 * padding.y};
}

void MyUILayoutEventListener::MoveTo(const Rect& rect, RectPos point) {
    const Vector2 size{rect.width, rect.height}, at = Vector2{rect.x, rect.y} + size / 2 + AnchorOffset(point, size);
    Object().SetPosition({at.x, at.y, Object().Position().z});
}

void MyUILayoutEventListener::SetSpriteDimmension(Rect rect) {
    const auto sprite = Object().Get<Kit2dSlicedSprite>();
    if (!sprite) return;
    rect = GetRectWithPadding(rect, rectPadding);
    MoveTo(rect, RectPos::Center);
    if (const Vector3 scale = sprite->Scale(); scale.x != 0 && scale.y != 0)
        sprite->SetDimensions({rect.width * PixelsPerUnit / scale.x, rect.height * PixelsPerUnit / scale.y});
}

void MyUILayoutEventListener::SetPos(Rect rect) { MoveTo(GetRectWithPadding(rect, rectPadding), setPosAnchor); }

void MyUILayoutEventListener::SetMyUIBounds(Rect rect) {
    const auto bounds = Object().Get<MyUIBounds>();
    const auto layout = Object().Parent() ? Object().Parent()->Get<MyUILayout>() : nullptr;
    if (!bounds || !layout) return;
    rect = GetRectWithPadding(rect, rectPadding);
    std::tie(bounds->alignDirLength, bounds->perDirLength) = AlongAndAcross(*layout, {rect.width, rect.height});
    layout->Refresh();
}

void MyUILayoutEventListener::SetSpriteDimmension(Vector2 size) {
    if (const auto sprite = Object().Get<Kit2dSlicedSprite>())
        sprite->SetDimensions(size + rectPadding * 2 * PixelsPerUnit);
}

void MyUILayoutEventListener::SetMyUILayout(Vector2 size) {
    const auto layout = Object().Get<MyUILayout>();
    if (!layout) return;
    std::tie(layout->lineLength, layout->layoutWidth) = AlongAndAcross(*layout, size / PixelsPerUnit);
    layout->Refresh();
}

void MyUILayoutEventListener::SetBoxColliderSize(Vector2 size) {
    const auto collider = Object().Get<BoxCollider>();
    if (!collider) return;
    const Vector2 units = size / PixelsPerUnit, toAnchor = AnchorOffset(setPosAnchor, units);
    collider->size = {units.x, units.y, collider->size.z};
    collider->center = {-toAnchor.x, -toAnchor.y, 0};
}
