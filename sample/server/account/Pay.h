#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "sample/server/account/Records.h"

/// Gives the player things and writes them as the client's TakeGains reads them: `reply.PutGSArray("1", Pay(user, row.GetRewards()))`.
/// Before anything is given it refuses with NOT_ENOUGH_INVENTORY or NOT_ENOUGH_PET_INVENTORY what there is no room for.
std::shared_ptr<GSArray> Pay(User& user, const std::vector<GiftData>& gifts);

/// How a kind of gift is given. A feature adds its own from its own file:
///     static const Giving furniture(E_GIFT_TYPE::FURNI_ITEM, [](User& user, const GiftData& gift) { return ...; });
struct Giving {
    using Give = Record (*)(User& user, const GiftData& gift);
    Giving(E_GIFT_TYPE kind, Give give); // throws if the kind has one
};
