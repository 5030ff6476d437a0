#include "sample/server/dungeon/SoloStages.h"

#include "ground/data/tables/dungeons/InfiniteSpawnData.h"
#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/field/fight/Rewards.h"

namespace {

struct Codes {
    using NotSaved = void;
    int last = 0;
};

struct Run {
    using NotSaved = void;
    const InfiniteTowerData* stage = nullptr;
    int code = 0;
    long long startedAt = 0;
};

/// Puts the stage's waves into the room, in place of its other monsters.
void PlaceWaves(Room& room, const InfiniteTowerData& stage) {
    const MOBARRANGE* area = SampleTable<&MOBARRANGE::MapIndex>().Find(room.map.Map);
    Monsters& monsters = Monsters::Of(room);
    monsters.all.clear();
    for (const InfiniteSpawnData& wave : SampleTable<&InfiniteSpawnData::floor_seq>().All(stage.floor_seq)) {
        const MonsterData* kind = SampleTable<&MonsterData::monster_id>().Find(wave.mob_id);
        for (int n = 1; area && kind && n <= std::max<int>(wave.max_spawn, wave.initial_spawn); n++) {
            const int key = wave.inifinity_id * 1000 + n;
            monsters.all.emplace(key, Monster{.key = key, .row = *area, .kind = *kind, .isOfWave = true});
        }
    }
}

} // namespace

const InfiniteTowerData& SoloStages::Named(int floorSeq, int from, int to) {
    const auto* stage = SampleTable<&InfiniteTowerData::floor_seq>().Find(floorSeq);
    if (!stage || floorSeq < from || floorSeq > to) throw Refused{ResultCode::NOT_EXISTS};
    return *stage;
}

void SoloStages::Start(User& user, const InfiniteTowerData& stage, GSObject& reply) {
    OwnedCharacter& character = PlayedBy(user);
    Room::Of(user);
    // A dead hero may start the next stage from a separate room, because the last fight is over there.
    if (character.hp <= 0 && !Room::Of(user).IsSeparate()) throw Refused{ResultCode::PLAYER_ALREADY_DIE};
    const int code = ++user.world.Of<Codes>().last;
    character.Of<Run>() = {&stage, code, user.world.Now()};
    reply.PutInt("1", code);
    user.AfterReply([&user, &stage] {
        const auto room = Room::Open(user.world, stage.map_index);
        PlaceWaves(*room, stage);
        room->tellsOfMembers = false; // the client creates the map's contents itself
        Room::Enter(user, room, room->map.base_x, room->map.base_y);
        PlayedBy(user).hp = PlayedBy(user).MaxHp();
    });
}

const InfiniteTowerData* SoloStages::End(User& user, const GSObject& report, GSObject& reply) {
    Run& run = PlayedBy(user).Of<Run>();
    const bool isCleared = report.GetBool("2");
    if (isCleared && (!run.stage || run.code != report.GetInt("1"))) throw Refused{ResultCode::IMPOSSIBLE};
    const Run ended = std::exchange(run, {});
    if (!isCleared) return nullptr;
    reply.PutInt("2", static_cast<int>(user.world.Now() - ended.startedAt));
    return ended.stage;
}

void SoloStages::Pay(User& user, const InfiniteTowerData& stage, GSObject& reply) {
    std::vector<GiftData> gifts = stage.GetGifts();
    int exp = 0;
    std::erase_if(gifts, [&](const GiftData& gift) {
        const bool isExp = E_GIFT_TYPE{gift.gift_type} == E_GIFT_TYPE::EXP;
        exp += isExp ? gift.item_count : 0;
        return isExp;
    });
    reply.PutGSArray("1", ::Pay(user, gifts));
    reply.PutInt("3", exp);
    GainExp(user, exp, reply);
}

COMMAND(REQUEST_OUT_LOCAL_DUNGEON) {
    OwnedCharacter& character = PlayedBy(user);
    character.Of<Run>() = {};
    PlaceOutside(character);
    character.hp = character.MaxHp();
    reply.PutFloat("1", static_cast<float>(character.x));
    reply.PutFloat("2", static_cast<float>(-character.y));
    reply.PutInt("3", character.map);
    reply.PutInt("4", -1);
    reply.PutInt("5", 0);
    user.AfterReply([&user, &character] { Room::Enter(user, character.map, character.x, character.y); });
}

ON_FIELD(PutAway, ForgetTheStage) { PlayedBy(user).Of<Run>() = {}; }
