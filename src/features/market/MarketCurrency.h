#pragma once

struct PayType;

/// What the market's prices are in: blue diamonds, or in some editions diamonds.
namespace MarketCurrency {

const PayType* UsingPriceTokenType();
void Pay(int price); // takes it off the balance that is shown
void OpenShop();     // where more can be had

} // namespace MarketCurrency
