#include "sample/server/field/Potions.h"

#include "sample/server/Basis.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/pvp/HpRate.h"
#include "sample/server/pvp/Match.h"

namespace {

constexpr int FullStock = 5;
constexpr long long RechargePeriod = 30 * 60 * 1000;
constexpr int HealedPercent = 40; // of the maximum, per potion

struct Potions {
    std::optional<long long> nextAt; // empty while the stock is full
    long long coolUntil = 0;
};

} // namespace

int RefillPotions(World& world, OwnedCharacter& character) {
    std::optional<long long>& nextAt = character.Of<Potions>().nextAt;
    if (!nextAt) nextAt = world.Now() + RechargePeriod;
    for (; character.potions < FullStock && *nextAt <= world.Now(); *nextAt += RechargePeriod) character.potions++;
    if (character.potions >= FullStock) nextAt.reset();
    return nextAt ? static_cast<int>((*nextAt - world.Now() + 999) / 1000) : 0;
}

ON_FIELD(Join, TellOfPotions) {
    GSObject& record = *message.GetGSObject("1");
    record.PutInt("22", RefillPotions(user.world, PlayedBy(user)));
    record.PutInt("21", PlayedBy(user).potions);
}

COMMAND(REQUEST_CONSUME_HP_ITEM) {
    OwnedCharacter& character = PlayedBy(user);
    const Room& room = Room::Of(user);
    long long& coolUntil = character.Of<Potions>().coolUntil;
    RefillPotions(user.world, character);
    if (character.hp <= 0) throw Refused{ResultCode::PLAYER_ALREADY_DIE};
    if (character.hp >= FullHp(character)) throw Refused{ResultCode::ALREADY_HP_FULL};
    if (character.potions < 1) throw Refused{ResultCode::NOT_USED_COMMAND};
    if (user.world.Now() < coolUntil) throw Refused{ResultCode::LEFT_COOL_TIME};
    if (Match* match = Match::Of(user)) match->Drink(character.cid);

    const int drunk = std::clamp<int>(request.GetByte("1"), 1, character.potions);
    const int healed = std::min(FullHp(character) * HealedPercent / 100 * drunk, FullHp(character) - character.hp);
    coolUntil = user.world.Now() + Basis(BasisType::POTION_COOL_TIME);
    character.potions -= drunk;
    reply.PutInt("1", character.potions);
    reply.PutInt("2", RefillPotions(user.world, character));
    reply.PutByte("3", static_cast<uint8_t>(drunk));
    character.hp += healed;
    reply.PutInt("4", character.hp);
    reply.PutInt("5", healed);
    Happened(user, Deeds::PotionUse);
    room.Tell(Protocol::RESULT_CONSUME_HP_ITEM, Keys({{"1", character.cid}, {"4", character.hp}}), &user);
}
