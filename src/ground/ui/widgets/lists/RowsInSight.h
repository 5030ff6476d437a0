#pragma once
#include "engine/Component.h"

class Kit2dUIScrollableArea;

/// Switches off the "Content" of a list's rows while they are scrolled away, so that a long list costs no more than what
/// shows of it. The rows themselves keep their places.
///     "scrollArea": {"like": "Kit/List", "RowsInSight": {}}
class RowsInSight : public Component {
public:
    void OnWake() override;
    void OnLateFrame() override;

private:
    Ref<Kit2dUIScrollableArea> list;
};
