#pragma once
#include "engine/Vector.h"

#include <memory>
#include <optional>
#include <string>

class SpriteCollection;

/// The animated outline around a slot.
enum class E_OUTLINE_OPTION : int { NONE = 0, RAINBOW = 1, YELLOW = 2, RED = 3, BLUE = 4 };

/// Tells a slot how to draw an item, a pet, a reward or something else. Derived classes override what their contents
/// need, and always return the current state. The functions here describe an empty slot that can be tapped.
class ISlotShowableData {
public:
    /// There is no icon if the collection is null.
    template <class Key>
    struct Icon {
        std::shared_ptr<SpriteCollection> collection;
        Key sprite{};
    };
    struct TextStyle {
        std::optional<std::string> text; // nullopt: hidden
        Color topColor{1, 1, 1, 1}, lowerColor{1, 1, 1, 1};
    };
    /// A countdown in the centre, updated every second.
    struct TimerStyle {
        bool doTimer = false;
        std::string timerTextFormat;
        float remainTime = 0; // seconds
        std::string timerEndText;
    };

    virtual ~ISlotShowableData() = default;

    /// Whether both show the same thing. Lists use it to find the slot for newly created data.
    virtual bool Equals(const ISlotShowableData& other) const { return this == &other; }

    std::optional<bool> IsSelected; // initial state of the slot; nullopt: not selected
    bool ActivateEventBuff = false; // draws the lower right text as an event bonus

    virtual E_OUTLINE_OPTION GetFXOutlineStyle() const { return E_OUTLINE_OPTION::NONE; }
    virtual bool NeedEffect() const { return false; }                            // the effect for soul items
    // name of the frame's sprite, which shows the grade
    virtual std::optional<std::string> GetBackgroundStyle() const { return {}; }
    // name of the sprite for the grade's badge; empty: no badge
    virtual std::string GetGradeStyle() const { return ""; }
    virtual Icon<int> GetIconStyle() const { return {}; }
    virtual Icon<std::string> GetIconStyleByName() const { return {}; } // only used if GetIconStyle has no icon

    virtual TextStyle GetCenterTextStyle() const { return {}; }
    virtual TextStyle GetLowerLeftTextStyle() const { return {}; }           // level
    virtual TextStyle GetLowerRightTextStyle() const { return {}; }          // count or grinding
    virtual TextStyle GetOverSlotLowerCenterTextStyle() const { return {}; } // name, below the slot
    virtual TimerStyle GetTimerStyle() const { return {}; }

    virtual bool IsShowLowerRightBackPanel() const { return false; } // background of the lower right text
    virtual bool IsShowEnchantable() const { return false; }
    virtual bool ShowDeco_New() const { return false; }
    virtual void SetShowDeco_New(bool) {} // called by the owner of the list, never by the slot
    virtual bool ShowDeco_Lock() const { return false; }
    virtual bool ShowDeco_Equiped() const { return false; }
    virtual bool ShowDeco_Mask() const { return false; } // darkened
    virtual int ShowDeco_Arrow() const { return 0; }     // above 0: up; below 0: down
    virtual bool IsClickable() const { return true; }
};
