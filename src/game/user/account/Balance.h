#pragma once
#include "ground/data/tables/sets/PayType.h"

// What the player can pay, and what a purchase leaves him. `HasEnough` also offers more.

/// Whether the player has as much. What has no balance covers any price.
bool Covers(const PayType* currency, int price);

// Money, free draws and the kinds that are items have no balance: for them these throw NotSupportedError.

/// Whether the balance covers the price. `message` is the text for a shortage, whether or not there is one.
bool IsBuyable(const PayType* currency, int price, std::string& message, bool showPopup);
bool IsBuyable(const PayType* currency, int price, bool showPopup);
/// Follows a purchase that the server has accepted, so it checks nothing.
void DeductPrice(const PayType* currency, int price);
