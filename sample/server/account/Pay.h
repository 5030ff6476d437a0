#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "sample/server/account/Records.h"

/// Gives gifts to the player, and returns them in the format of the client's TakeGains: `reply.PutGSArray("1",
/// Pay(user, row.GetRewards()))`. Gifts that don't fit go to the mailbox. An unknown gift type is refused with
/// NOT_VALUE before anything is given.
std::shared_ptr<GSArray> Pay(User& user, const std::vector<GiftData>& gifts);
/// Refuses with NOT_ENOUGH_INVENTORY or NOT_ENOUGH_PET_INVENTORY unless each item and pet gets a free slot.
void CheckRoom(User& user, const std::vector<GiftData>& gifts);
bool HasRoomFor(User& user, const GiftData& gift); // for the whole gift

/// The free slots of one character. The client counts them the same way.
int FreeBagSlots(const OwnedCharacter& character);
int FreePetSlots(const Belongings& own);

/// Defines how one kind of gift is given. Each feature does this in its own file. Without `hasRoom`, there is always
/// room.
///     static const Giving furniture(E_GIFT_TYPE::FURNI_ITEM, [](User& user, const GiftData& gift) { return ...; },
///     HasRoom);
struct Giving {
    using Give = Record (*)(User& user, const GiftData& gift);
    using HasRoom = bool (*)(User& user, const GiftData& gift);
    Giving(E_GIFT_TYPE kind, Give give, HasRoom hasRoom = nullptr); // throws if the kind is already defined
};
