#include "ground/data/tables/maps/MapInfoData.h"
#include "sample/server/Basis.h"
#include "sample/server/field/Channels.h"
#include "sample/server/field/Room.h"
#include "sample/server/shop/Charge.h"

namespace {

struct Return {
    long long freeAt = 0;
};

} // namespace

ON_FIELD(Join, TellOfTheNextFreeReturn) {
    const int64_t left = PlayedBy(user).Of<Return>().freeAt - user.world.Now();
    if (left > 0) message.GetGSObject("1")->PutLong("25", left);
}

COMMAND(REQUEST_RETURN_TOWN) {
    OwnedCharacter& character = PlayedBy(user);
    const Room& town = Room::OfMap(user.world, Room::Of(user).map.return_map_index, ChannelOf(user));
    if (character.hp <= 0) throw Refused{ResultCode::PLAYER_ALREADY_DIE};
    long long& freeAt = character.Of<Return>().freeAt;
    const int price = user.world.Now() >= freeAt ? 0 : Basis(BasisType::DEFINE_RETURN_PRICE);
    if (request.GetInt("1") < price) throw Refused{ResultCode::NOT_ENOUGHT_GOLD};
    Charge(user, ePayType::ELLY, price);

    freeAt = user.world.Now() + Basis(BasisType::DEFINE_RETURN_TIME);
    reply.PutInt("2", character.hp);
    if (price > 0) reply.PutInt("8", character.gold);
    const int x = town.PlaceFor(user, town.map.base_x, town.map.base_y);
    reply.PutInt("3", town.map.Map);
    reply.PutInt("4", x);
    reply.PutInt("5", town.map.base_y);
    user.AfterReply([&user, &map = town.map, x] { Room::Enter(user, map.Map, x, map.base_y); });
}
