/*
 * Defines the item type rows, storing the appearance group as both the base value and a field.
 */
#include "ground/data/tables/sets/ItemType.h"

#define ROW(name, key, group, consume) \
    {{{ItemBaseType::key, AppearanceGroup::group}}, AppearanceGroup::group, ConsumeType::consume},
DEFINE_ENUM_WITH(ItemType, ITEM_TYPES, ROW)
#undef ROW
