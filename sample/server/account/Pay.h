#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "sample/server/account/Records.h"

/// Gives the player things and writes them as the client's TakeGains reads them: `reply.PutGSArray("1", Pay(user,
/// row.GetRewards()))`. What there is no room for waits in the mailbox. A kind that nobody gives is refused with
/// NOT_VALUE before anything is given.
std::shared_ptr<GSArray> Pay(User& user, const std::vector<GiftData>& gifts);
/// Refuses with NOT_ENOUGH_INVENTORY or NOT_ENOUGH_PET_INVENTORY unless there is room for all of them.
void CheckRoom(User& user, const std::vector<GiftData>& gifts);
bool HasRoomFor(User& user, const GiftData& gift); // all of it

/// What one character has room for. The client counts the same.
int FreeBagSlots(const OwnedCharacter& character);
int FreePetSlots(const Belongings& own);

/// How a kind of gift is given. A feature adds its own from its own file; without `hasRoom` there always is.
///     static const Giving furniture(E_GIFT_TYPE::FURNI_ITEM, [](User& user, const GiftData& gift) { return ...; },
///     HasRoom);
struct Giving {
    using Give = Record (*)(User& user, const GiftData& gift);
    using HasRoom = bool (*)(User& user, const GiftData& gift);
    Giving(E_GIFT_TYPE kind, Give give, HasRoom hasRoom = nullptr); // throws if the kind has one
};
