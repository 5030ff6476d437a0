#pragma once
#include <string>

struct GiftData;
struct GiftType;

/// How gifts are displayed. The functions return an empty text for a null type, or one without a name, text or icon.
namespace Constants {

std::string GetGiftName(const GiftType* giftType, int giftId);
std::string GetGiftName(const GiftData& giftData);

/// What the gift is and how many: "1200 diamonds". The version for GiftData also counts pets, and has a special text
/// for tickets.
std::string GetGiftContents(const GiftType* giftType, int count, int giftId);
std::string GetGiftContents(const GiftData& giftData);

/// Icons of currencies, potions and tickets, in the common icon collection.
std::string GetGiftIconString(const GiftType* giftType);

} // namespace Constants
