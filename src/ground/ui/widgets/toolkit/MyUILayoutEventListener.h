#pragma once
#include "engine/Component.h"
#include "ground/ui/framework/layout/RectPos.h"

/// Adapts its object to a layout. Templates connect the layout's events to these actions.
///     "on": {"onLayoutRefreshed": "Back.SetSpriteDimmension"}
class MyUILayoutEventListener : public Component {
public:
    Vector2 rectPadding; // on each side
    RectPos setPosAnchor = RectPos::TopLeft;

    static Rect GetRectWithPadding(Rect rect, Vector2 padding);

    // Actions for a rectangle in world space.
    void SetSpriteDimmension(Rect rect); // fits the sliced sprite to the rectangle
    void SetPos(Rect rect);              // moves to the anchor point of the rectangle
    void SetMyUIBounds(Rect rect);       // takes up this size in the layout above

    // Actions for a size in pixels.
    void SetSpriteDimmension(Vector2 size);
    void SetMyUILayout(Vector2 size);
    void SetBoxColliderSize(Vector2 size); // keeps the anchor point fixed

    void NameFields(Fields& f) override;

private:
    void MoveTo(const Rect& rect, RectPos point);
};
