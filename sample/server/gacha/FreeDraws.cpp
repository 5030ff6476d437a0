#include "sample/server/gacha/FreeDraws.h"

#include "sample/server/Basis.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Room.h"

enum : uint8_t { PremiumPet = 31, PremiumItem, NormalPet, NormalItem, BlueDiaPet, BlueDiaItem };

static int WaitingTime(uint8_t goodsType) {
    switch (goodsType) {
    case PremiumPet: return Basis(BasisType::FREE_PRIMIUM_PET_COOLTIME);
    case PremiumItem: return Basis(BasisType::FREE_PRIMIUM_ITEM_COOLTIME);
    case NormalPet: return Basis(BasisType::FREE_NORMAL_PET_COOLTIME);
    case BlueDiaPet: return Basis(BasisType::FREE_BLUE_DIA_PET_COOL_TIME);
    case BlueDiaItem: return Basis(BasisType::FREE_BLUE_DIA_ITEM_COOL_TIME);
    default: return 0; // NormalItem: the client never waits for this draw either
    }
}

/// Normal draws are limited per day.
static FreeDraws::Draw& Find(User& user, uint8_t goodsType) {
    FreeDraws::Draw& draw = user.account->Of<FreeDraws>().draws[goodsType];
    const long long today = ServerDay(user.world);
    if (std::exchange(draw.day, today) != today) draw.drawn = 0;
    return draw;
}

int64_t FreeDraws::UntilReady(User& user, uint8_t goodsType) {
    return std::max<int64_t>(Find(user, goodsType).readyAt - user.world.Now(), 0);
}
uint8_t FreeDraws::LeftToday(User& user, uint8_t goodsType) {
    const int most = goodsType == NormalPet    ? Basis(BasisType::FREE_NORMAL_PET_COUNT)
                     : goodsType == NormalItem ? Basis(BasisType::FREE_NORMAL_ITEM_COUNT)
                                               : UINT8_MAX;
    return static_cast<uint8_t>(std::max(most - Find(user, goodsType).drawn, 0));
}
void FreeDraws::Check(User& user, uint8_t goodsType) {
    if (UntilReady(user, goodsType) > 0 || LeftToday(user, goodsType) == 0)
        throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
}
void FreeDraws::Use(User& user, uint8_t goodsType) {
    Draw& draw = Find(user, goodsType);
    draw.readyAt = user.world.Now() + WaitingTime(goodsType);
    draw.drawn++;
}

ACCOUNT_BLOCK(PetDraws, WriteFreePetDraws) {
    block.WriteLong(FreeDraws::UntilReady(user, PremiumPet));
    block.WriteLong(FreeDraws::UntilReady(user, NormalPet));
    block.WriteByte(FreeDraws::LeftToday(user, NormalPet));
}
ACCOUNT_BLOCK(BlueDraw, WriteFreeBlueDraw) { block.WriteLong(FreeDraws::UntilReady(user, BlueDiaPet)); }

/// The waiting time for the draw with blue diamonds is at the end of the packed values.
ON_FIELD(Join, TellOfFreeItemDraws) {
    GSObject& own = *message.GetGSObject("1");
    own.PutLong("57", FreeDraws::UntilReady(user, PremiumItem));
    own.PutLong("58", FreeDraws::UntilReady(user, NormalItem));
    own.PutByte("59", FreeDraws::LeftToday(user, NormalItem));
    own.PutBool("71", true);
    ByteArray blue;
    blue.WriteLong(FreeDraws::UntilReady(user, BlueDiaItem));
    std::ranges::copy_backward(blue.Bytes, own.GetByteArray("by")->Bytes.end());
}
