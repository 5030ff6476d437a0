#pragma once
#include "engine/Ref.h"
#include "features/detail/CommonDetailViewSetting.h"

class CommonButton;
class Kit2dUIItem;
class TokenPriceButton;

/// Changes a button of the detail panel while the panel is open. Setters that don't apply to this kind of button do
/// nothing.
///     panel->GetButtonHandle(useButtonIndex).SetLabelValue("Use").SetEnable(true);
struct CommonDetailButtonHandle {
    CommonDetailButtonSetting::ButtonType buttonType{};
    Ref<CommonButton> cbutton;
    Ref<TokenPriceButton> tbutton;
    Ref<Kit2dUIItem> UIItem; // for tutorials that point at the button; null if there is no such button

    // changes only the button's look: taps are still reported
    const CommonDetailButtonHandle& SetEnable(bool enabled) const;
    const CommonDetailButtonHandle& SetLabelValue(const std::string& value) const; // for an icon button, a sprite name
    const CommonDetailButtonHandle& SetTokenType(const GiftType* priceType) const;
    const CommonDetailButtonHandle& SetPrice(int price) const;
    void SetLocked(bool isLocked) const; // for AddLock buttons; also plays a sound and shows a message
};
