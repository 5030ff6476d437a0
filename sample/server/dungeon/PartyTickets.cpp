#include "sample/server/dungeon/PartyTickets.h"

#include "sample/server/Basis.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Room.h"

PartyTickets& PartyTickets::Of(User& user) {
    PartyTickets& own = PlayedBy(user).Of<PartyTickets>();
    if (const auto today = ServerDay(user.world); std::exchange(own.day, today) != today) {
        own.party = Basis(BasisType::MULTI_DUNGEON_TICKET);
        own.event = Basis(BasisType::EVENT_MULTI_DUNGEON_TICKET);
    }
    return own;
}

bool PartyTickets::AreAskedFor(const DungeonData& dungeon) {
    return dungeon.DungeonType() != DungeonData::Type::CropDungeon &&
           dungeon.TimeType() != DungeonTimeType::IgnoreDungeonTicket;
}

PartyExtras& PartyExtras::Of(User& user) {
    PartyExtras& own = user.account->Of<PartyExtras>();
    if (const auto today = ServerDay(user.world); std::exchange(own.day, today) != today) {
        own.bonuses = Basis(BasisType::MULTI_DUNGEON_BONUS_CNT);
        own.resets = own.eventResets = 0;
    }
    return own;
}

ON_FIELD(Join, TellOfTickets) {
    const PartyTickets& tickets = PartyTickets::Of(user);
    const PartyExtras& extras = PartyExtras::Of(user);
    GSObject& character = *message.GetGSObject("1");
    character.PutByte("62", static_cast<uint8_t>(tickets.party));
    character.PutByte("80", static_cast<uint8_t>(tickets.event));
    character.PutInt("56", extras.bonuses);
    character.PutByte("81", static_cast<uint8_t>(extras.eventResets));
    character.GetByteArray("by")->Bytes.front() = static_cast<uint8_t>(extras.resets);
}
