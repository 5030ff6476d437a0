#pragma once
#include "user/slots/CommonSlot.h"

class Kit2dUIScrollableArea;

/// A row or column of pooled slots in a scroll area.
class OrvaneSlotUIItem : public Component {
public:
    enum class Direction : int { Right, Down };

    Vector2 slotSize{1.1f, 1.1f};
    Ref<Kit2dUIScrollableArea> scroll;
    Direction direction = Direction::Right;
    Vector2 space; // x: across the row or column; y: along it
    std::vector<Ref<CommonSlot>> showingSlotList;
    CommonSlot::Callback<CommonSlot::Showable> onSlotClicked;

    void Init(Direction along, Vector2 spacing, int /*columnCount*/) {
        direction = along;
        space = spacing;
    }
    /// Adds empty slots until there are `wholeSlotCount`.
    void Show(const std::vector<CommonSlot::Showable>& slotList, int wholeSlotCount = -1);
    void Hide();
    void OnSlotClicked(CommonSlot::Showable data);

    void NameFields(Fields& f) override;
    void OnDestroy() override { Hide(); }
};
