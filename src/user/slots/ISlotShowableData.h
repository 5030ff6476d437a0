#pragma once
#include "engine/Vector.h"

#include <memory>
#include <optional>
#include <string>

class SpriteCollection;

/// The animated outline around a slot.
enum class E_OUTLINE_OPTION : int { NONE = 0, RAINBOW = 1, YELLOW = 2, RED = 3, BLUE = 4 };

/// Tells a slot what to draw of an item, a pet, a reward or anything else. A kind of content overrides only what it
/// shows, and answers from its present state each time; the answers here draw an empty slot that can be touched.
class ISlotShowableData {
public:
    /// Without a collection there is no icon.
    template <class Key>
    struct Icon {
        std::shared_ptr<SpriteCollection> collection;
        Key sprite{};
    };
    struct TextStyle {
        std::optional<std::string> text; // absent: hidden
        Color topColor{1, 1, 1, 1}, lowerColor{1, 1, 1, 1};
    };
    /// A countdown in the centre caption, once a second.
    struct TimerStyle {
        bool doTimer = false;
        std::string timerTextFormat;
        float remainTime = 0; // seconds
        std::string timerEndText;
    };

    virtual ~ISlotShowableData() = default;

    /// Whether both show the same thing: a list finds a slot by it, with data that was made anew.
    virtual bool Equals(const ISlotShowableData& other) const { return this == &other; }

    std::optional<bool> IsSelected; // the slot starts so; absent: not selected
    bool ActivateEventBuff = false; // the lower right text is drawn as an event's bonus

    virtual E_OUTLINE_OPTION GetFXOutlineStyle() const { return E_OUTLINE_OPTION::NONE; }
    virtual bool NeedEffect() const { return false; }                            // that of soul items
    virtual std::optional<std::string> GetBackgroundStyle() const { return {}; } // the sprite of the grade's frame
    virtual std::string GetGradeStyle() const { return ""; }                     // that of its badge; empty: none
    virtual Icon<int> GetIconStyle() const { return {}; }
    virtual Icon<std::string> GetIconStyleByName() const { return {}; } // asked only if that gave none

    virtual TextStyle GetCenterTextStyle() const { return {}; }
    virtual TextStyle GetLowerLeftTextStyle() const { return {}; }           // levels
    virtual TextStyle GetLowerRightTextStyle() const { return {}; }          // counts, grinding
    virtual TextStyle GetOverSlotLowerCenterTextStyle() const { return {}; } // the name, below the slot
    virtual TimerStyle GetTimerStyle() const { return {}; }

    virtual bool IsShowLowerRightBackPanel() const { return false; } // a plate behind that text
    virtual bool IsShowEnchantable() const { return false; }
    virtual bool ShowDeco_New() const { return false; }
    virtual void SetShowDeco_New(bool) {} // for the list's owner; the slot never calls it
    virtual bool ShowDeco_Lock() const { return false; }
    virtual bool ShowDeco_Equiped() const { return false; }
    virtual bool ShowDeco_Mask() const { return false; } // dimmed
    virtual int ShowDeco_Arrow() const { return 0; }     // above 0 up, below 0 down
    virtual bool IsClickable() const { return true; }
};
