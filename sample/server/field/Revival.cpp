#include "sample/server/field/Revival.h"

#include "ground/data/tables/maps/MapInfoData.h"
#include "sample/server/Basis.h"
#include "sample/server/account/ItemUses.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Buffs.h"
#include "sample/server/marriage/WeddingHall.h"
#include "sample/server/shop/Charge.h"

static OwnedCharacter& Dead(User& user) {
    if (PlayedBy(user).hp > 0) throw Refused{ResultCode::IMPOSSIBLE};
    return PlayedBy(user);
}

void ReviveOnTheSpot(User& user) {
    OwnedCharacter& character = PlayedBy(user);
    character.hp = character.MaxHp();
    character.Of<Buffs>().Add(user.world.Now(), Basis(BasisType::REVIVAL_BUFF_ID), Basis(BasisType::REVIVAL_BUFF_TIME));
    Room::Of(user).Tell(Protocol::RESULT_REVIVAL_PLAYER, Keys({{"1", character.cid}, {"2", character.hp}}));
}

static void Revive(User& user, bool isImmediately) {
    OwnedCharacter& character = Dead(user);
    const Room& room = Room::Of(user);
    if (isImmediately || WeddingHall::Find(user)) { // weddings have no exit to the town
        if (isImmediately && character.level > Basis(BasisType::NEW_USER_PROTECT_LEVEL))
            Charge(user, ePayType::DIA, Basis(BasisType::DEFINE_REBIRTH_PRICE));
        ReviveOnTheSpot(user);
        return user.Send(Protocol::REQUEST_REVIVAL_PLAYER, Keys({}));
    }
    const MapInfoData& town = Room::OfMap(user.world, room.map.return_map_index).map;
    character.hp = character.MaxHp();
    user.Send(Protocol::REQUEST_REVIVAL_PLAYER, Keys({{"1", character.cid}, {"2", character.hp}}));
    Room::Arrive(user, town.Map, town.base_x, town.base_y);
}

// This command type has no automatic reply, but the client expects one.
COMMAND(REQUEST_REVIVAL_PLAYER) {
    try {
        Revive(user, request.GetByte("1") == 1);
    } catch (const Refused& refused) {
        user.Send(Protocol::REQUEST_REVIVAL_PLAYER, Keys({{"0", static_cast<uint8_t>(refused.code->Key)}}));
    }
}

ITEM_USE(REVIVE_ITEM) {
    Dead(user);
    user.AfterReply([&user] { ReviveOnTheSpot(user); });
}
