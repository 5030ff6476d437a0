#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/maps/MapInfoType.h"
#include "ground/data/tables/sets/JobType.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/DamageList.h"

namespace {

/// The scene for which the character already has mana. The client creates its model again, without mana, at each join
/// and for each scene, and also for each new stage, house or match.
struct Rested {
    using NotSaved = void;
    MapInfoType scene = MapInfoType::NONE;
};

MapInfoType SceneOf(const Room& room) {
    const MapInfoType kind{room.map.type};
    return kind == MapInfoType::SAFETY_ZONE ? MapInfoType::FIELD : kind; // towns and fields share a scene
}

} // namespace

ON_FIELD(Join, ArriveTired) { PlayedBy(user).Of<Rested>() = {}; }

// Messages about an arrival can't contain mana, so it is sent as an attack result without an attacker.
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
