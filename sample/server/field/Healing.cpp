#include "sample/server/field/Room.h"
#include "sample/server/shop/Charge.h"

/// From level 11 on, ten hit points cost one gold.
COMMAND(REQUEST_HEAL_TOWN) {
    OwnedCharacter& character = PlayedBy(user);
    const int missing = character.MaxHp() - character.hp;
    if (character.hp <= 0) throw Refused{ResultCode::PLAYER_ALREADY_DIE};
    if (missing <= 0) throw Refused{ResultCode::ALREADY_HP_FULL};
    const int price = character.level < 11 ? 0 : (missing + 9) / 10;
    if (request.GetInt("1") < price) throw Refused{ResultCode::NOT_VALUE};
    Charge(user, ePayType::ELLY, price);
    reply.PutInt("1", character.cid);
    character.hp += missing;
    reply.PutInt("2", character.hp);
    reply.PutInt("4", price);
    Room::Of(user).Tell(Protocol::REQUEST_HEAL_TOWN, Keys({{"1", character.cid}, {"2", character.hp}}), &user);
}
