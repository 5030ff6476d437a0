#pragma once
#include "engine/Vector.h"

#include <any>
#include <string>
#include <vector>

struct GiftType;

/// A button that a window adds to the detail panel.
struct CommonDetailButtonSetting {
    enum class ButtonType : int { Text, Icon, Price };
    enum class ColorType : int { Yellow, Pink };

    bool isAnchoredOnLeft = false;
    ButtonType type = ButtonType::Text;
    ColorType colorType = ColorType::Yellow;
    bool enabled = true; // changes only the button's look: taps are still reported
    std::string val1;    // the caption, the icon's sprite, or the price
    std::string val2;    // the caption of a price button
    const GiftType* priceType = nullptr;
    std::any userData; // returned with the button's event
};

/// How a window wants the detail panel to look. Use a new one each time you show the panel.
class CommonDetailViewSetting {
public:
    using ButtonType = CommonDetailButtonSetting::ButtonType;
    using enum ButtonType;

    // These return the button's index for CommonDetail::GetButtonHandle.
    int AddButton(bool isAnchoredOnLeft, ButtonType type, bool enabled, std::string label, std::any userData = {});
    int AddPinkButton(bool isAnchoredOnLeft, ButtonType type, bool enabled, std::string label, std::any userData = {});
    int AddButton(bool isAnchoredOnLeft, bool enabled, const GiftType* priceType, int price, std::string label,
                  std::any userData = {});
    int AddLock(bool isLocked, std::any userData); // a padlock; open or close it with SetLocked() of its handle

    /// The panel's position in world coordinates. SetPosition() ignores the z of the point.
    void SetPosition(Vector3 worldPoint);
    void SetPositionWithOverWriteZ(Vector3 worldPoint);
    void SetDataHandling(bool on) { enableDataHandling = on; }
    void SetMask(bool on) { showMask = on; }

    std::vector<CommonDetailButtonSetting> buttonList;
    Vector3 position{-33, -5.3f, -10}; // the left half of a window
    bool isFirstPart = true;           // whether no position was set; if so, the panel uses the upper half in portrait
    bool enableDataHandling = false;   // pages may change the item: set socket stones, equip a pet
    bool showMask = false;             // blocks taps on whatever is behind the panel
    bool hasCloseButton = true;        // false if the panel has a fixed place next to a window's button
    // for an item that the player owns: shows what else it can be used for, and its own options
    bool showUsage = false;
};
