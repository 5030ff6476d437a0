#include "sample/server/Basis.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/services/AdRewards.h"
#include "sample/server/shop/Charge.h"

// Slots for pets are added one at a time. The next one is free after a while, or costs diamonds for the time left.

namespace {

struct NextSlot {
    long long freeAt = 0;
};

long long Left(User& user) { return std::max(user.account->Of<NextSlot>().freeAt - user.world.Now(), 0LL); }
int16_t Extra(User& user) {
    return static_cast<int16_t>(Belongings::Of(user).petSlots - Basis(BasisType::PET_INVEN_DEFAULT_SLOT));
}

} // namespace

ACCOUNT_BLOCK(PetSlots, WriteExtra) { block.WriteShort(Extra(user)); }
ACCOUNT_BLOCK(PetSlotTime, WriteTime) { block.WriteLong(Left(user)); }

COMMAND(PET_INVEN_EXPAND) {
    Belongings& own = Belongings::Of(user);
    if (own.petSlots >= Basis(BasisType::PET_INVEN_MAX_SLOT)) throw Refused{ResultCode::IS_MAX_SIZE};
    const int unit = Basis(BasisType::PET_INVEN_EXPAND_MILLISEC);
    const int price = static_cast<int>((Left(user) + unit - 1) / unit) * Basis(BasisType::PET_INVEN_EXPAND_DIA);
    if (request.GetInt("1") < price) throw Refused{ResultCode::NOT_VALUE}; // the player agreed to a lower price
    Charge(user, ePayType::DIA, price);
    own.petSlots++;
    user.account->Of<NextSlot>().freeAt = user.world.Now() + 4LL * unit;
    reply.PutShort("1", Extra(user));
    reply.PutLong("2", Left(user));
    reply.PutInt("4", price);
}

/// Shortens the waiting time by that many minutes.
AD_REWARD(EXPAND_PET_INVEN) {
    user.account->Of<NextSlot>().freeAt -= value * 60'000LL;
    reward.PutShort("1", Extra(user));
    reward.PutLong("2", Left(user));
}
