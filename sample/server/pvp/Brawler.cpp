#include "sample/server/pvp/Brawler.h"

#include "sample/server/Server.h"
#include "sample/server/pvp/Duels.h"

void Brawler::Watch(const Bot::Message& message) {
    if (message.command != Protocol::REQUEST_FIELD_MOVE_USER) return;
    ByteArray bytes(message.payload->GetByteArray("1")->Bytes);
    const int cid = bytes.ReadInt();
    const MovementPacket step(bytes);
    placeOf[cid] = {step.posx, -step.posy};
}

void Brawler::Fight(FieldBot& bot, int foe, long long now) {
    const auto known = placeOf.find(foe);
    const MapPlace place = known == placeOf.end() ? MapPlace{bot.X(), bot.y} : known->second;
    const int distance = place.x - bot.X();
    if (std::abs(distance) > reach) {
        const HORIZONTALINPUT wanted = distance < 0 ? HORIZONTALINPUT::LEFT : HORIZONTALINPUT::RIGHT;
        if (bot.Direction() != wanted) bot.Walk(wanted);
        return;
    }
    Rest(bot);
    if (now < strikesAt || std::abs(place.y - bot.y) > ReachUp) return;
    bot.Strike(foe);
    strikesAt = now + Pause;
}

void Brawler::Rest(FieldBot& bot) {
    if (bot.Direction() != HORIZONTALINPUT::NONE) bot.Stop();
}

void Duellist::Hear(FieldBot& bot, const Bot::Message& message) {
    brawler.Watch(message);
    const GSObject& told = *message.payload;
    if (message.command == Protocol::RESULT_FIELD_PVP_REQUEST)
        bot.Send(Protocol::REQUEST_FIELD_PVP_REQUEST_OK,
                 Keys({{"1", told.GetInt("2")}, {"2", told.GetInt("1")}, {"3", told.GetString("6")}}));
}

bool Duellist::Fight(Server& server, FieldBot& bot, long long now) {
    int opponent = 0;
    bool hasBegun = false;
    server.Do([&](World& world) { // no message reports that a duel ended with a hit
        const Duels& duels = Duels::In(world);
        const Duels::Duel* duel = duels.Of(bot.cid);
        if (duel) opponent = duel->OpponentOf(bot.cid);
        hasBegun = duels.MayStrike(bot.cid, opponent, world.Now());
    });
    const bool wasInDuel = std::exchange(isInDuel, opponent != 0);
    if (hasBegun) brawler.Fight(bot, opponent, now);
    else if (isInDuel || wasInDuel) Brawler::Rest(bot);
    return isInDuel;
}
