/*
 * Turns the server's verdict on the monthly limit into a yes or no for the payment, and runs the
 * popup in which the player declares an age. The popup loads the declared age, marks its button,
 * and sends a change as soon as another is selected. The field declared holds the last index
 * confirmed by the server, to which the buttons return when a change fails.
 */
#include "features/shop/purchase/BillingAgeQuota.h"

#include "game/Window.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(BillingAgeQuotaSettingUI);

bool BillingAgeQuotaSettingService::ResolvePayLimitType(uint8_t paymentLimitType) {
    constexpr int exceededText = 269505;
    // A verdict outside the three known values opens nothing and still returns false, so the
    // payment stops.
    const PaymentLimitType verdict{paymentLimitType};
    if (verdict == PaymentLimitType::EXCEEDING_LIMIT) OrvaneUIManager::YesPopup(exceededText);
    if (verdict == PaymentLimitType::NOT_SET)
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_BILLING_AGE_QUOTA_SETTING);
    return verdict == PaymentLimitType::BUYABLE;
}

void BillingAgeQuotaSettingUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("_toggleButtonGroup", _toggleButtonGroup);
}

void BillingAgeQuotaSettingUI::SetScreen(const OpenRequest&) {
    _toggleButtonGroup->OnChange.RemoveOwner(this);
    // The handler is removed first, so that clearing the selection isn't taken for a choice by the
    // player.
    _toggleButtonGroup->SetSelectedIndex(declared = -1);
    guard.Ask(Protocol::REQUEST_USER_BILLING_AGE_QUOTA_INFO, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        // Ages count from 1 and buttons from 0: Youth, 2, gives button 1, while None, 0, gives -1
        // and selects nothing.
        if (answer) declared = RecordReader("age", *answer.reply).Get<uint8_t>("1") - 1;
        Mark(declared);
    });
}

/// Selects a button without sending a request, which only the player's own choice should do.
void BillingAgeQuotaSettingUI::Mark(int index) {
    _toggleButtonGroup->OnChange.RemoveOwner(this);
    _toggleButtonGroup->SetSelectedIndex(index);
    _toggleButtonGroup->OnChange.Add(this, [this](auto) { RequestChangeBillingAgeQuotaSetting(); });
}

void BillingAgeQuotaSettingUI::RequestChangeBillingAgeQuotaSetting() {
    constexpr int failedText = 269507;
    const int index = _toggleButtonGroup->SelectedIndex();
    if (index < 0) return;
    guard.Ask(Protocol::REQUEST_USER_BILLING_AGE_QUOTA_CHANGE, Keys({{"1", static_cast<uint8_t>(index + 1)}}), {},
              [this, index](const RequestGuard::Answer& answer) {
                  // If the request was never sent, the popup closes at once, without the failure
                  // text.
                  if (answer.outcome == RequestGuard::Outcome::NotSent) return Close();
                  if (answer) declared = index;
                  else OrvaneUIManager::YesPopup(failedText);
                  // After a failure this moves the selection back to the last confirmed age.
                  Mark(declared);
              });
}
