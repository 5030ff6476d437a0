#pragma once
#include <string_view>

/// The window manager: every window is opened and closed through it.
class OrvaneUIManager {
public:
    /// Reports a fault of the program to the error log. No window is shown.
    static void DebugBreakPopup(std::string_view message);
};
