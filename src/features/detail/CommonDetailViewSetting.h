#pragma once
#include "engine/Vector.h"

#include <any>
#include <string>
#include <vector>

struct GiftType;

/// A button that a window wants on the detail panel.
struct CommonDetailButtonSetting {
    enum class ButtonType : int { Text, Icon, Price };
    enum class ColorType : int { Yellow, Pink };

    bool isAnchoredOnLeft = false;
    ButtonType type = ButtonType::Text;
    ColorType colorType = ColorType::Yellow;
    bool enabled = true; // only its look: a touch is reported all the same
    std::string val1;    // the caption, the icon's sprite, or the price
    std::string val2;    // the caption of a price button
    const GiftType* priceType = nullptr;
    std::any userData; // what its event brings back
};

/// What a window wants of the detail panel; a fresh one for each showing.
class CommonDetailViewSetting {
public:
    using ButtonType = CommonDetailButtonSetting::ButtonType;
    using enum ButtonType;

    // These give the button's index for CommonDetail::GetButtonHandle.
    int AddButton(bool isAnchoredOnLeft, ButtonType type, bool enabled, std::string label, std::any userData = {});
    int AddPinkButton(bool isAnchoredOnLeft, ButtonType type, bool enabled, std::string label, std::any userData = {});
    int AddButton(bool isAnchoredOnLeft, bool enabled, const GiftType* priceType, int price, std::string label,
                  std::any userData = {});
    int AddLock(bool isLocked, std::any userData); // a padlock; its handle's SetLocked closes and opens it

    /// Where the panel stands, given in the world. Only the second keeps the depth.
    void SetPosition(Vector3 worldPoint);
    void SetPositionWithOverWriteZ(Vector3 worldPoint);
    void SetDataHandling(bool on) { enableDataHandling = on; }
    void SetMask(bool on) { showMask = on; }

    std::vector<CommonDetailButtonSetting> buttonList;
    Vector3 position{-33, -5.3f, -10}; // the left half of a window
    bool isFirstPart = true;           // nothing else was said: on an upright screen, the upper half
    bool enableDataHandling = false;   // its views may change the item: set socket stones, arm a pet
    bool showMask = false;             // keeps touches from what is behind the panel
    bool hasCloseButton = true;        // not where the panel has a place of its own beside a window's button
    bool showUsage = false;            // for an owned item: what else it is good for, and its own options
};
