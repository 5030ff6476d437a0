#include "ground/ui/widgets/toolkit/Kit2dUIScrollbar.h"

#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(Kit2dUIScrollbar);

static constexpr float ShortestThumb = 24 / PixelsPerUnit;

void Kit2dUIScrollbar::NameFields(Fields& f) {
    f("thumb", thumb);
    InPixels(f, "scrollBarLength", scrollBarLength);
    InPixels(f, "thumbLength", thumbLength);
    f("fitThumb", fitThumb);
    f("scrollAxes", scrollAxes);
}

void Kit2dUIScrollbar::SetValue(float value) {
    const float before = percent;
    SetScrollPercentWithoutEvent(value);
    if (percent != before) OnScroll(this);
}

void Kit2dUIScrollbar::SetScrollPercentWithoutEvent(float value) {
    percent = value > 0 ? std::fmin(value, 1.f) : 0;
    if (!thumb) return;
    const float along = (scrollBarLength - thumbLength) * (percent - 0.5f);
    Vector3 at = thumb->Object().LocalPosition();
    if (scrollAxes == Axes::YAxis) at.y = -along;
    else at.x = along;
    thumb->Object().SetLocalPosition(at);
}

void Kit2dUIScrollbar::SetShownPart(float part) {
    Object().SetActive(part < 1);
    if (!fitThumb || !thumb) return;
    thumbLength = std::fmin(scrollBarLength, std::fmax(ShortestThumb, scrollBarLength * part));
    Vector2 pixels = thumb->Dimensions();
    (scrollAxes == Axes::YAxis ? pixels.y : pixels.x) = thumbLength * PixelsPerUnit;
    thumb->SetDimensions(pixels);
}

// Dragging the scroll bar must not count as swiping its area.
void Kit2dUIScrollbar::OnWake() {
    if (const auto item = Object().Get<Kit2dUIItem>()) item->InternalSetIsChildOfAnotherUIItem(false);
}

void Kit2dUIScrollbar::OnFrame() {
    const Ref<Kit2dUIItem> item = Object().Get<Kit2dUIItem>();
    if (!item || !item->IsPressed() || scrollBarLength <= thumbLength) return;
    const Vector3 finger = Object().Matrix().Inverse().Point(item->TouchPos());
    SetValue((scrollAxes == Axes::YAxis ? -finger.y : finger.x) / (scrollBarLength - thumbLength) + 0.5f);
}
