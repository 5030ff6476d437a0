#pragma once
#include "engine/Pending.h"
#include "engine/PerRun.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// The chat window of a lying screen.
class ChattingPopupUI : public OrvaneUIPopup {
public:
    inline static PerRun<bool> Opened;
};

/// That of an upright one.
class PortraitChattingPopupUI : public OrvaneUIPopup {
public:
    inline static PerRun<bool> Opened;
    /// Whether a window may open now: not while another one lies over this one.
    static bool CanOpenUI() { return !*Opened || PENDING("the upright chat", true); }
};
