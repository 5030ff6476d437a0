#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class Kit2dUIToggleButtonGroup;

// How much an account may pay a month depends on the age that its owner has declared.

enum class BillingAgeType : uint8_t { None = 0, Kid = 1, Youth = 2, Adult = 3 };
/// What the server says of the month's limit, before a payment.
enum class PaymentLimitType : uint8_t { BUYABLE = 0, NOT_SET = 1, EXCEEDING_LIMIT = 2 };

namespace BillingAgeQuotaSettingService {
/// Whether the payment may go on. If not, the player is told why, or asked for the age.
bool ResolvePayLimitType(uint8_t paymentLimitType);
} // namespace BillingAgeQuotaSettingService

/// Shows the declared age, and changes it at once when another is chosen.
class BillingAgeQuotaSettingUI : public OrvaneUIPopup {
public:
    Ref<Kit2dUIToggleButtonGroup> _toggleButtonGroup;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void RequestChangeBillingAgeQuotaSetting();
    void Mark(int index);
    int declared = -1; // its place among the buttons, as the server has it
    RequestGuard guard;
};
