#include "sample/server/social/FriendPoints.h"

#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/shop/Charge.h"

FriendPoints& FriendPoints::Of(User& user) {
    FriendPoints& own = user.account->Of<FriendPoints>();
    if (const long long today = ServerDay(user.world); std::exchange(own.day, today) != today) {
        const FriendPoints fresh;
        own.sendsLeft = fresh.sendsLeft;
        own.farewellsLeft = fresh.farewellsLeft;
    }
    return own;
}

ACCOUNT_BLOCK(Friends, WriteFriendPoints) {
    const FriendPoints& own = FriendPoints::Of(user);
    block.WriteInt(own.points);
    block.WriteByte(own.sendsLeft);
    block.WriteByte(own.farewellsLeft);
    block.WriteInt(0);
}

static const Purse purse(
    ePayType::BUDDY,
    [](User& user) { return Purse::Funds{user.account->Of<FriendPoints>().points, ResultCode::NOT_ENOUGHT_COUNT}; },
    [](User& user, int price) { user.account->Of<FriendPoints>().points -= price; });

static const Giving friendPoints(E_GIFT_TYPE::BUDDY_POINT, [](User& user, const GiftData& gift) {
    int& points = user.account->Of<FriendPoints>().points;
    return WireRecords::GainedCurrency(gift.Kind(), gift.item_count, points += gift.item_count);
});
