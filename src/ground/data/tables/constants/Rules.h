#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/sets/ItemBaseType.h"
#include "ground/data/tables/sets/MapEventRequirements.h"

/// Small rules that several features share.
namespace Constants {

/// Where an item of this type is worn; INVEN if it can't be worn.
ITEM_POS GetItemPosByItemType(ItemBaseType itemType);
inline ITEM_POS GetItemPosByItemType(int itemType) { return GetItemPosByItemType(static_cast<ItemBaseType>(itemType)); }
/// 1 for an item that was never ground, 2 after 1 to 5 grindings, 3 after 6 to 10, 4 after 11 to 15, then 5.
int GetGrindLevel(int grind);
/// An element's counterpart. For the element that it beats, use GetVictimType.
AttributeType GetDecompensatedAttributeName(AttributeType attribute);

eMapEventReqCharClass ConvertMapEventReqCharClass(JobBaseType job);
/// Whether the first value contains all bits of the second.
bool HasBit(eMapEventRequireWhen thisEvtRequireWhen, eMapEventRequireWhen cEvtRequireWhen);

/// Rounds to the nearest multiple of 1 / factor; halves go to the even neighbour.
float MathRound(float value, float factor);
inline float MathRoundN2(float value) { return MathRound(value, 100); }

} // namespace Constants
