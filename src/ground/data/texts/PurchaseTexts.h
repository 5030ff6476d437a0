#pragma once

/// Ids of texts that several shops and rewards use.
namespace PurchaseTexts {

inline constexpr int Bought = 260372;         // "It's all yours. Enjoy!"
inline constexpr int RestMailed = 260381;     // "What you had no room for waits in your mailbox."
inline constexpr int TooFewDiamonds = 260400; // "You don't have enough diamonds."
inline constexpr int TooLittleGold = 260416;  // "You don't have enough gold."
inline constexpr int DiamondsLack = 260823;   // "You don't have enough diamonds."
inline constexpr int ReceivedByMail = 260912;
inline constexpr int RewardMailed = 261014;    // "The reward has been sent to your mailbox."
inline constexpr int BuyRoom = 261531;         // "Make more room at once?"
inline constexpr int LimitReached = 262471;    // "You have bought this as often as you can."
inline constexpr int UnderWay = 262611;        // "Your last purchase is still under way."
inline constexpr int CountMailed = 262720;     // "Your bag is full. Waiting in the mailbox: {count}"
inline constexpr int Sure = 262952;            // "Buy {item_name}?"
inline constexpr int YoursNow = 263259;        // "This is yours now. Thank you!"
inline constexpr int StoreWaits = 264040;      // "The store is still waiting for this payment."
inline constexpr int NothingForMoney = 264328; // "Nothing is sold for real money here."
inline constexpr int OfferEnded = 269553;      // "This offer has ended."
inline constexpr int FreeDiamonds = 269653;
inline constexpr int TermsOfSale = 269888;
inline constexpr int TermsOfPayment = 269889;

} // namespace PurchaseTexts
