#pragma once
#include <string>

struct GiftData;
struct GiftType;

/// How a gift is shown. A kind without a name, text or icon of its own, and no kind at all, give an empty text.
namespace Constants {

std::string GetGiftName(const GiftType* giftType, int giftId);
std::string GetGiftName(const GiftData& giftData);

/// What it is and how many: "1200 diamonds". Only a record's text counts pets, and it words tickets in its own way.
std::string GetGiftContents(const GiftType* giftType, int count, int giftId);
std::string GetGiftContents(const GiftData& giftData);

/// Of currencies, potions and tickets, in the common icon collection.
std::string GetGiftIconString(const GiftType* giftType);

} // namespace Constants
