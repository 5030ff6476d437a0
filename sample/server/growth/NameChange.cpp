/*
 * Renames the player's character, with a waiting time between changes and a price once the free
 * ones are used up. The count and the next allowed time are kept per character, and joining
 * players are told both, the second as time left and not below zero.
 */
#include "sample/server/Basis.h"
#include "sample/server/account/Characters.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/shop/Charge.h"

namespace {

struct NameChanges {
    int16_t count = 0;
    long long nextAt = 0;
};

} // namespace

ON_FIELD(Join, TellOfNameChanges) {
    const NameChanges& changes = PlayedBy(user).Of<NameChanges>();
    message.GetGSObject("1")->PutShort("2c", changes.count);
    message.GetGSObject("1")->PutLong("2t", std::max(changes.nextAt - user.world.Now(), 0LL));
}

COMMAND(REQUEST_CHANGE_NAME) {
    OwnedCharacter& character = PlayedBy(user);
    NameChanges& changes = character.Of<NameChanges>();
    if (const int64_t left = changes.nextAt - user.world.Now(); left > 0) {
        reply.PutByte("0", ResultCode::LEFT_COOL_TIME->Key);
        return reply.PutLong("1", left);
    }
    const std::string name = request.GetString("1");
    CheckNewName(user.world, name);
    // The count is compared before it rises: with a free count of 1, the first change costs
    // nothing and the second is charged.
    if (changes.count >= Basis(BasisType::CHANGE_NAME_FREE_COUNT))
        Charge(user, ePayType::DIA, Basis(BasisType::CHANGE_NAME_PAY));
    character.name = name;
    changes.count++;
    Happened(user, Deeds::NameChange);
    changes.nextAt = user.world.Now() + Basis(BasisType::CHANGE_NAME_COOLTIME);
    if (const Room* room = Room::Find(user))
        room->Tell(Protocol::RESULT_CHANGE_NAME, Keys({{"1", character.cid}, {"2", name}}), &user);
}
