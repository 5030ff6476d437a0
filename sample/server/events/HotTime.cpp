#include "sample/server/events/HotTime.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/server/Basis.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/services/AdRewards.h"
#include "sample/server/shop/Charge.h"

HotTime& HotTime::Of(User& user) {
    HotTime& own = user.account->Of<HotTime>();
    const long long today = ServerDay(user.world);
    if (std::exchange(own.day, today) != today) {
        own.isFree = true;
        own.charges = 0;
    }
    return own;
}

int WithHotTime(User& user, int amount, const BasisType* rate) {
    return HotTime::Of(user).Left(user.world) > 0 ? amount + amount * Basis(rate) / 1000 : amount;
}

COMMAND(REQUEST_USE_HOT_TIME) {
    HotTime& own = HotTime::Of(user);
    int price = 0;
    if (!own.isFree) {
        if (own.charges >= Basis(BasisType::HOTTIME_DIA_MAX_COUNT)) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
        price = Basis(BasisType::HOTTIME_DIA_DEFAULT_PRICE) + Basis(BasisType::HOTTIME_DIA_RATE_PRICE) * own.charges;
    }
    if (request.GetInt("1") != price) throw Refused{ResultCode::NOT_VALUE};
    if (price > 0) {
        Charge(user, ePayType::DIA, price);
        own.charges++;
    }
    own.Add(user.world,
            Basis(own.isFree ? BasisType::HOTTIME_FREE_CHARGE_MILESEC : BasisType::HOTTIME_DIA_CHARGE_MILESEC));
    own.isFree = false;
    reply.PutInt("1", own.Left(user.world));
    reply.PutInt("7", price);
}

ITEM_USE(HOT_TIME_ITEM) {
    HotTime& own = HotTime::Of(user);
    own.Add(user.world, KindOf(item).item_value_min);
    reply.PutInt("9", own.Left(user.world));
}

AD_REWARD(CHARGE_HOT_TIME) {
    HotTime& own = HotTime::Of(user);
    own.Add(user.world, value);
    reward.PutInt("1", own.Left(user.world));
}

ON_FIELD(Join, TellOfHotTime) {
    message.GetGSObject("1")->PutByte("60", HotTime::Of(user).charges);
    message.GetGSObject("1")->PutByte("61", HotTime::Of(user).isFree);
}
ON_FIELD(Contents, TellOfHotTimeLeft) {
    if (!message.ContainsKey("h")) message.PutInt("h", HotTime::Of(user).Left(user.world));
}

VETERAN(GiveSandglass) { hero.Give(user.world, 3422, 5); }
