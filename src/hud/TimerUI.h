#pragma once
#include "engine/Component.h"

/// Counts down in fields with a time limit.
class TimerUI : public Component {
public:
    bool IsCounting = false;
};
