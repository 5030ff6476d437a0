#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/maps/MapInfoType.h"
#include "ground/data/tables/sets/JobType.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/DamageList.h"

namespace {

/// Whose figure has mana already: the client makes it anew, without any, at each join, for each scene, and for each
/// stage, house or match even if the last was one too.
struct Rested {
    using OfThisRun = void;
    MapInfoType scene = MapInfoType::NONE;
};

MapInfoType SceneOf(const Room& room) {
    const MapInfoType kind{room.map.type};
    return kind == MapInfoType::SAFETY_ZONE ? MapInfoType::FIELD : kind; // they share one
}

} // namespace

ON_FIELD(Join, ArriveTired) { PlayedBy(user).Of<Rested>() = {}; }

// No message of an arrival has a place for mana, so a result without an attacker fills it.
ON_FIELD(Enter, ArriveRested) {
    OwnedCharacter& character = PlayedBy(user);
    const MapInfoType scene = SceneOf(Room::Of(user));
    const MapInfoType last = std::exchange(character.Of<Rested>().scene, scene);
    if (scene == MapInfoType::FIELD && last == scene) return;
    if (JobType::GetJobType(JobBaseType{character.job})->energyType != EnergyPoolType::Mana) return;
    DamageList list;
    list.Add(AttackPacketType::RestoreMana, Combatant::Player(character.cid), character.MaxMp(), 0);
    const auto records = std::make_shared<GSArray>();
    records->AddGSObject(Keys({{"4", int16_t{0}}, {"2", list.entries}}));
    user.Send(Protocol::RESULT_MONSTER_SENDDATA, Keys({{"1", records}}));
}
