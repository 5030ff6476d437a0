#pragma once
#include "ground/data/tables/sets/E_GIFT_TYPE.h"

#include <initializer_list>
#include <string>

struct GiftData;
struct ItemGameData;
struct PetGameData;

/// Names and types of gifts.
namespace CommonUtil {

std::string GetGiftDataToName(const GiftData& gift); // empty if the kind has no name
std::string GetGiftDataToNameAndCount(const GiftData& gift);

// The table row of a gift; null for gifts of other kinds.
const ItemGameData* ItemOf(const GiftData& gift);
const PetGameData* PetOf(const GiftData& gift);

bool IsOneOf(const GiftData& gift, std::initializer_list<E_GIFT_TYPE> kinds);

} // namespace CommonUtil
