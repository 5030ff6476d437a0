#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

class Kit2dSprite;

/// A scroll bar with a thumb on a track that is centred on its object. It can be dragged if the object has a touch
/// item. It is hidden if there is nothing to scroll.
///     "scrollBar": {"Kit2dUIScrollbar": {"scrollBarLength": 200}, "children": {"thumb": {"Kit2dSlicedSprite": ...}}}
class Kit2dUIScrollbar : public Component {
public:
    Ref<Kit2dSprite> thumb;
    float scrollBarLength = 1, thumbLength = 0; // in world units
    bool fitThumb = true;                       // the thumb's length shows how much of the content is visible
    Axes scrollAxes = Axes::YAxis;

    Signal<Ref<Kit2dUIScrollbar>> OnScroll;

    float Value() const { return percent; }
    void SetValue(float value);
    void SetScrollPercentWithoutEvent(float value);
    void SetShownPart(float part);

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;

private:
    float percent = 0;
};
