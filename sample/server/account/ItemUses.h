#pragma once
#include "sample/server/User.h"
#include "sample/server/account/Belongings.h"

/// Defines what using an item of a base type does, in the feature's own file. Afterwards one piece is used up, unless
/// the function refuses.
///     ITEM_USE(REVIVE_ITEM) { ... }
#define ITEM_USE(type)                                                                       \
    static void Use_##type(User&, const OwnedItem&, const Request&, GSObject&);              \
    static const ItemUse use_##type(ItemBaseType::type, Use_##type);                         \
    static void Use_##type([[maybe_unused]] User& user, [[maybe_unused]] const OwnedItem& item, \
                           [[maybe_unused]] const Request& request, [[maybe_unused]] GSObject& reply)

struct ItemUse {
    using Function = void (*)(User&, const OwnedItem&, const Request& request, GSObject& reply);
    ItemUse(ItemBaseType type, Function function);
};
