#pragma once
#include "ground/core/Hook.h"
#include "ground/ui/widgets/controls/CommonButton.h"

struct PayType;

/// Whether the player has less than this amount.
inline constinit Hook<bool(const PayType* currency, int price)> IsTooExpensive;

/// A button that shows its price in any currency (Kit/PriceButton). If the player can't pay, the price is red, but the
/// button still works, so that a tap can tell what is missing.
///     buy->Init(this, &ShopUI::Buy);
///     buy->SetPrice(PayType::DIA, 300);
class PriceButton : public CommonButton {
public:
    void SetPrice(const PayType* type, int price);                // 0: free
    void SetPrice(const PayType* type, const std::string& price); // as a formatted text, for example for real money

    /// Shows the currency's icon, if it has one.
    static void ShowIcon(Kit2dSprite& sprite, const PayType& type);

    int freeText = 0;
    Color coveredColor, shortColor;
    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    void ShowCovered();
    const PayType* type = nullptr;
    int price = 0;
};
