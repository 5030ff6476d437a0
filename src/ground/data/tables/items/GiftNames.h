#pragma once
#include "ground/data/tables/sets/E_GIFT_TYPE.h"

#include <initializer_list>
#include <string>

struct GiftData;
struct ItemGameData;
struct PetGameData;

/// What a gift is.
namespace CommonUtil {

std::string GetGiftDataToName(const GiftData& gift); // empty for a kind without a name
std::string GetGiftDataToNameAndCount(const GiftData& gift);

// Its row; null for gifts of other kinds.
const ItemGameData* ItemOf(const GiftData& gift);
const PetGameData* PetOf(const GiftData& gift);

bool IsOneOf(const GiftData& gift, std::initializer_list<E_GIFT_TYPE> kinds);

} // namespace CommonUtil
