#pragma once
#include "engine/Ref.h"
#include "features/detail/CommonDetailViewSetting.h"

class CommonButton;
class Kit2dUIItem;
class TokenPriceButton;

/// Changes a button of the detail panel while it shows. What a kind of button doesn't have is passed over.
///     panel->GetButtonHandle(useButtonIndex).SetLabelValue("Use").SetEnable(true);
struct CommonDetailButtonHandle {
    CommonDetailButtonSetting::ButtonType buttonType{};
    Ref<CommonButton> cbutton;
    Ref<TokenPriceButton> tbutton;
    Ref<Kit2dUIItem> UIItem; // for pointing at it; absent if there is no such button

    const CommonDetailButtonHandle& SetEnable(bool enabled) const;                 // its look
    const CommonDetailButtonHandle& SetLabelValue(const std::string& value) const; // an icon's sprite
    const CommonDetailButtonHandle& SetTokenType(const GiftType* priceType) const;
    const CommonDetailButtonHandle& SetPrice(int price) const;
    void SetLocked(bool isLocked) const; // of AddLock; the player hears and reads it
};
