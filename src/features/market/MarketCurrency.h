#pragma once

struct PayType;

/// The currency of the market's prices: blue diamonds, or diamonds in some editions.
namespace MarketCurrency {

const PayType* UsingPriceTokenType();
void Pay(int price); // deducts the price from the displayed balance
void OpenShop();     // opens the shop where the player can buy more of it

} // namespace MarketCurrency
