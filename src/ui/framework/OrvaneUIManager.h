#pragma once
#include "core/Singleton.h"
#include "ui/framework/OrvaneUIControl.h"

struct UIControlType;

/// The window manager: every window is opened and closed through it.
class OrvaneUIManager : public SingletonGameObject<OrvaneUIManager> {
public:
    /// Reports a fault of the program to the error log. No window is shown.
    static void DebugBreakPopup(std::string_view message);

    /// The open window of a type; absent if there is none.
    static Ref<OrvaneUIControl> FindUIControlByUIView(const UIControlType* type);
    static Ref<OrvaneUIControl> OpenUIControl(const UIControlType* type, int npcNo = 0);
};
