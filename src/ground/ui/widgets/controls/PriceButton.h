#pragma once
#include "ground/core/FromAbove.h"
#include "ground/ui/widgets/controls/CommonButton.h"

struct PayType;

/// Whether the player has less than that.
inline constinit FromAbove<bool(const PayType* currency, int price)> IsTooDear;

/// A button that says what its tap costs, in whatever currency (Kit/PriceButton). A price that the player can't pay is
/// red; the button stays open, so that a tap can say what is missing.
///     buy->Init(this, &ShopUI::Buy);
///     buy->SetPrice(PayType::DIA, 300);
class PriceButton : public CommonButton {
public:
    void SetPrice(const PayType* type, int price);                // 0 is free
    void SetPrice(const PayType* type, const std::string& price); // one that is written otherwise, such as money

    /// The currency's icon, or none.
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
