#pragma once
#include "engine/Component.h"
#include "ground/ui/framework/layout/RectPos.h"

/// Lets its object follow a layout: templates wire a layout's events to these actions.
///     "on": {"onLayoutRefreshed": "Back.SetSpriteDimmension"}
class MyUILayoutEventListener : public Component {
public:
    Vector2 rectPadding; // on every side
    RectPos setPosAnchor = RectPos::TopLeft;

    static Rect GetRectWithPadding(Rect rect, Vector2 padding);

    // With a rectangle in the world.
    void SetSpriteDimmension(Rect rect); // the sliced sprite covers it
    void SetPos(Rect rect);              // to its anchor point
    void SetMyUIBounds(Rect rect);       // takes as much room in the layout above

    // With a size in pixels.
    void SetSpriteDimmension(Vector2 size);
    void SetMyUILayout(Vector2 size);
    void SetBoxColliderSize(Vector2 size); // it grows away from the anchor point

    void NameFields(Fields& f) override;

private:
    void MoveTo(const Rect& rect, RectPos point);
};
