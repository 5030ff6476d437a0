#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class Kit2dUIToggleButtonGroup;

// An account's monthly spending limit depends on the age that its owner has declared.

enum class BillingAgeType : uint8_t { None = 0, Kid = 1, Youth = 2, Adult = 3 };
/// The server's reply about the monthly limit, before a payment.
enum class PaymentLimitType : uint8_t { BUYABLE = 0, NOT_SET = 1, EXCEEDING_LIMIT = 2 };

namespace BillingAgeQuotaSettingService {
/// Whether the payment may continue. If not, tells the player why, or asks for the player's age.
bool ResolvePayLimitType(uint8_t paymentLimitType);
} // namespace BillingAgeQuotaSettingService

/// Shows the declared age, and changes it as soon as the player selects another.
class BillingAgeQuotaSettingUI : public OrvaneUIPopup {
public:
    Ref<Kit2dUIToggleButtonGroup> _toggleButtonGroup;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void RequestChangeBillingAgeQuotaSetting();
    void Mark(int index);
    int declared = -1; // index of the button, as stored on the server
    RequestGuard guard;
};
