#include "ground/data/tables/sets/JobType.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/DamageList.h"

// A client begins with no mana, and a join's reply has no place for it. So a result without an attacker fills it.
ON_FIELD(Join, ArriveRested) {
    const OwnedCharacter& character = PlayedBy(user);
    if (JobType::GetJobType(JobBaseType{character.job})->energyType != EnergyPoolType::Mana) return;
    DamageList list;
    list.Add(AttackPacketType::RestoreMana, Combatant::Player(character.cid), character.MaxMp(), 0);
    const auto records = std::make_shared<GSArray>();
    records->AddGSObject(Keys({{"4", int16_t{0}}, {"2", list.entries}}));
    user.AfterReply([&user, records] { user.Send(Protocol::RESULT_MONSTER_SENDDATA, Keys({{"1", records}})); });
}
