#include "sample/server/pvp/Brawler.h"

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
    const int wanted = std::abs(distance) <= reach ? 0 : distance < 0 ? -1 : 1;
    if (std::exchange(way, wanted) != wanted) wanted ? bot.Walk(HORIZONTALINPUT{wanted}) : bot.Stop();
    if (wanted || now < strikesAt || std::abs(place.y - bot.y) > ReachUp) return;
    bot.Strike(foe);
    strikesAt = now + Pause;
}

void Duellist::Hear(FieldBot& bot, const Bot::Message& message, long long now) {
    brawler.Watch(message);
    const GSObject& told = *message.payload;
    if (message.command == Protocol::RESULT_FIELD_PVP_REQUEST)
        bot.Send(Protocol::REQUEST_FIELD_PVP_REQUEST_OK,
                 Keys({{"1", told.GetInt("2")}, {"2", told.GetInt("1")}, {"3", told.GetString("6")}}));
    if (message.command == Protocol::RESULT_FIELD_PVP_REQUEST_OK && told.GetInt("2") == bot.cid) {
        opponent = told.GetInt("5");
        beginsAt = now + Countdown;
    }
    if (message.command == Protocol::REQUEST_FIELD_PVP_GIVEUP &&
        (told.GetInt("2") == bot.cid || told.GetInt("5") == bot.cid))
        opponent = 0;
    if (message.command == Protocol::RESULT_EXIT_FIELDMAP && told.GetInt("1") == opponent) opponent = 0;
}

bool Duellist::Fight(FieldBot& bot, long long now) {
    if (opponent && now > beginsAt + Patience) opponent = 0; // no message reports that a duel ended with a hit
    if (opponent && now >= beginsAt) brawler.Fight(bot, opponent, now);
    return opponent;
}
