#pragma once
#include "engine/Component.h"

/// The row of the lines that can't wait: below the field's own display, and over a window at the screen's lower edge,
/// where neither titles nor buttons stand.
class NoticeRow : public Component {
public:
    void OnLateFrame() override;
};
