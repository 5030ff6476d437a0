#include "sample/server/social/FriendPoints.h"

#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Pay.h"

ACCOUNT_BLOCK(Friends, WriteFriendPoints) {
    block.WriteInt(user.account->Of<FriendPoints>().points);
    for (int i = 0; i < 6; ++i) block.WriteByte(0); // what is left of today's points and farewells
}

static const Giving friendPoints(E_GIFT_TYPE::BUDDY_POINT, [](User& user, const GiftData& gift) {
    int& points = user.account->Of<FriendPoints>().points;
    return WireRecords::GainedCurrency(gift.Kind(), gift.item_count, points += gift.item_count);
});
