#include "sample/server/Basis.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Room.h"
#include "sample/server/services/AdRewards.h"
#include "sample/server/shop/Charge.h"

static constexpr int SlotsAStep = 5;
static constexpr long long WaitAStep = 30 * 60'000;

namespace {
struct BagExpansion {
    long long freeAt = 0;
    long long Left(const World& world) const { return std::max(freeAt - world.Now(), 0LL); }
};
} // namespace

ON_FIELD(Join, TellOfTheBagsExpansion) {
    message.GetGSObject("1")->PutLong("14", PlayedBy(user).Of<BagExpansion>().Left(user.world));
}

/// Free after the waiting time, otherwise for gold, depending on the time left.
COMMAND(INVEN_EXPAND) {
    OwnedCharacter& character = PlayedBy(user);
    BagExpansion& expansion = character.Of<BagExpansion>();
    const long long unit = Basis(BasisType::INVEN_EXPAND_MILLISEC), left = expansion.Left(user.world);
    const int price = static_cast<int>((left + unit - 1) / unit) * Basis(BasisType::INVEN_EXPAND_DIA);
    if (Basis(BasisType::INVEN_DEFAULT_SLOT) + character.openedSlots >= Basis(BasisType::INVEN_MAX_SLOT))
        throw Refused{ResultCode::IS_MAX_SIZE};
    if (request.GetInt("1") < price) throw Refused{ResultCode::NOT_VALUE}; // the player agreed to a lower price
    Charge(user, ePayType::ELLY, price);
    character.openedSlots += SlotsAStep;
    expansion.freeAt = user.world.Now() + WaitAStep * (character.openedSlots / SlotsAStep);
    reply.PutShort("1", character.openedSlots);
    reply.PutLong("2", expansion.Left(user.world));
    if (price > 0) reply.PutInt("3", character.gold);
}

/// Shortens the waiting time by that many minutes.
AD_REWARD(EXPAND_ITEM_INVEN) {
    OwnedCharacter& character = PlayedBy(user);
    BagExpansion& expansion = character.Of<BagExpansion>();
    expansion.freeAt -= value * 60'000LL;
    reward.PutShort("1", character.openedSlots);
    reward.PutLong("2", expansion.Left(user.world));
}
