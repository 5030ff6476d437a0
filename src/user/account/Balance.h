#pragma once
#include "ground/data/tables/sets/PayType.h"

// What the player can pay, and what a purchase leaves him.

/// Whether the player can pay that much. If not, the window that sells more of the currency opens; where there is none,
/// a message says what is short.
bool HasEnough(const PayType* currency, int price);
/// The same in a shop that itself leads to diamonds: of those, too, a message says that they are short.
bool HasEnoughInShop(const PayType* currency, int price);

/// Whether the player has as much. What has no balance covers any price.
bool Covers(const PayType* currency, int price);

// Money, free draws and the kinds that are items have no balance: for them these throw NotSupportedError.

/// Whether the balance covers the price. `message` is the text for a shortage, whether or not there is one.
bool IsBuyable(const PayType* currency, int price, std::string& message, bool showPopup);
bool IsBuyable(const PayType* currency, int price, bool showPopup);
/// Follows a purchase that the server has accepted, so it checks nothing. A price of 0 or less is none.
void DeductPrice(const PayType* currency, int price);

/// What the hero gets, up to the most that he can hold.
void GainGold(int amount);
