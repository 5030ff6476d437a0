#pragma once
#include "ground/data/tables/sets/PayType.h"

// Checks what the player can pay, and updates the balance after a purchase.

/// Whether the player can pay this price. If not, this opens the window that sells more of the currency, or shows a
/// message if there is no such window.
bool HasEnough(const PayType* currency, int price);
/// Like HasEnough, for shops that lead to the diamond shop themselves: only opens a window if gold is missing, and
/// otherwise shows a message.
bool HasEnoughInShop(const PayType* currency, int price);

/// Whether the player can pay this price. Always true for currencies without a balance.
bool Covers(const PayType* currency, int price);

// These throw NotSupportedError for payment types without a balance: real money, free draws and items.

/// Whether the balance is high enough. `message` is always set to the text that says it is too low.
bool IsBuyable(const PayType* currency, int price, std::string& message, bool showPopup);
bool IsBuyable(const PayType* currency, int price, bool showPopup);
/// Call this after the server has accepted a purchase: it checks nothing. A price of 0 or less changes nothing.
void DeductPrice(const PayType* currency, int price);

/// Adds to the hero's gold, up to the maximum.
void GainGold(int amount);
