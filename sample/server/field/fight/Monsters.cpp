#include "sample/server/field/fight/Monsters.h"

#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/maps/MapInfoType.h"
#include "ground/data/tables/monsters/MonsterSkillData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/fight/Fighter.h"
#include "sample/server/tutorial/FirstSteps.h"

const MonsterAIData& Monster::Ai() const {
    constexpr int usual = 1;
    const auto& table = SampleTable<&MonsterAIData::ai_id>();
    const bool isBoss = IsAlwaysRunByServer() && kind.monster_grade == BossGrade;
    const MonsterAIData* ai = table.Find(isBoss ? kind.boss_ai_id : kind.ai_id);
    return ai ? *ai : *table.Find(usual);
}

/// A field boss stays in its area, but attacks anyone within reach of it.
bool Monster::Follows(int preyX) const {
    constexpr int leash = 700; // pixels
    if (!IsFieldBoss()) return std::abs(preyX - homeX) <= leash;
    const int reach = Ai().normal_attack_range;
    return preyX >= left - reach && preyX <= right + reach;
}

int Monster::XAt(long long now) const {
    if (now >= walk.arrivesAt) return x;
    return walk.fromX + static_cast<int>((x - walk.fromX) * (now - walk.leftAt) / (walk.arrivesAt - walk.leftAt));
}

Monsters& Monsters::Of(Room& room) {
    Monsters& monsters = room.Of<Monsters>();
    if (std::exchange(monsters.room, &room)) return monsters;
    const MapInfoType kind{room.map.type};
    const bool isDungeon = kind == MapInfoType::DUNGEON || kind == MapInfoType::WEDDING;
    for (const MOBARRANGE& row : SampleTable<&MOBARRANGE::MapIndex>().All(room.map.Map)) {
        const MonsterData* kind = SampleTable<&MonsterData::monster_id>().Find(row.MobID);
        for (int key = row.No * 1000; kind && key < row.No * 1000 + row.Count; key++)
            MonsterMind::Place(room, monsters.all.emplace(key, Monster{key, row, *kind, isDungeon}).first->second);
    }
    return monsters;
}

Monster* Monsters::Living(int key) {
    const auto found = all.find(key);
    return found != all.end() && found->second.hp > 0 ? &found->second : nullptr;
}

void Monsters::Engage(Monster& monster, int cid, int x) {
    if (!monster.IsRunByServer()) monster.target = cid; // the last attacker
    if (monster.target) return;
    monster.target = cid;
    const long long now = monster.hadPreyAt = room->world.Now();
    if (!monster.IsAlwaysRunByServer()) monster.homeX = x;
    monster.WalkTo(monster.IsAlwaysRunByServer() ? monster.XAt(now) : x, now, 0); // the monster stops where it is
    MonsterMind::Chase(*room, monster);
}

void Monsters::GiveUp(Monster& monster) {
    monster.target = 0;
    monster.hp = monster.kind.base_hp;
    monster.wounds.clear();
    if (monster.IsRunByServer()) MonsterMind::GoHome(*room, monster);
    else room->Tell(Protocol::REQUEST_BROADCAST_AI_GIVEUP, Keys({{"1", monster.key}}));
}

void Monsters::Die(Monster& monster) {
    monster.hp = monster.target = 0;
    monster.plan++;
    monster.buffs.Clear();
    const int seconds = monster.IsSpawnedByServer() ? monster.row.RespawnTime2 : monster.row.RespawnTime;
    monster.respawnAt = room->world.Now() + seconds * 1000LL;
    if (seconds > 0) room->world.After(seconds, room, [this, &monster] { Respawn(monster); });
}

bool Monsters::CountsFor(int cid, int slainKind) {
    for (auto& [key, monster] : all)
        if (monster.kind.monster_id == slainKind && monster.IsFieldBoss()) return monster.wounds.emplace(cid, 0).second;
    return true;
}

void Monsters::Respawn(Monster& monster) {
    monster.hp = monster.kind.base_hp;
    monster.wounds.clear();
    if (monster.IsSpawnedByServer()) MonsterMind::Appear(*room, monster);
}

void Monsters::Strike(Monster& monster, const MonsterSkillData* skill, OwnedCharacter& victim, DamageList& list) {
    constexpr int stunningKnock = 80, stun = 12005; // the skill table has no column for buffs
    const Fighter attacker(*room, monster);
    Fighter struck(*room, victim);
    User* user = room->Member(victim.cid);
    struck.cantFall = user && FirstSteps::Of(*user).step != FirstSteps::Done; // can't die during the tutorial
    if (struck.Evades(attacker.accuracy, list)) return;
    const int attack = attacker.buffs.Raised(room->world.Now(), OptionType::BAS_ATK, attacker.attack);
    const int dealt = struck.Take(attack + (skill ? skill->damage : 0), attacker.level, false, false, list);
    if (dealt > 0 && skill && skill->knockback_x >= stunningKnock) struck.Give(stun, list);
    constexpr double longEnough = 2; // seconds for the client to report which monsters give up
    if (victim.hp <= 0) room->world.After(longEnough, room, [this, cid = victim.cid] { GiveUpOnDead(cid); });
}

// If a hero's attack lands after the hero has died, the client drops the monster's target and heals the monster, but
// doesn't tell the server.
void Monsters::GiveUpOnDead(int cid) {
    User* user = room->Member(cid);
    if (!user || PlayedBy(*user).hp > 0) return;
    for (auto& [key, monster] : all)
        if (monster.target == cid && !monster.IsRunByServer()) GiveUpOn(*user, monster);
}

void Monsters::GiveUpOn(User& user, Monster& monster) {
    if (!MonsterMind::TurnOnAnother(*room, monster)) return GiveUp(monster);
    const auto life = std::make_shared<GSArray>(); // the user's client has already healed it
    life->AddByteArray(
        LifeRecord({AttackPacketType::Monster, monster.key}, monster.hp, monster.hp - monster.kind.base_hp));
    user.Send(Protocol::RESULT_MONSTER_SENDDATA, Keys({{"2", life}}));
}

// Entering and leaving.

Room::Message Monster::Described(long long now) const {
    const Room::Message record = Keys({{"1", key}, {"2", target}, {"3", hp}});
    if (hp == 0) record->PutInt("4", static_cast<int>(std::max(respawnAt - now, 0LL)));
    if (const auto running = buffs.Record(now, {AttackPacketType::Monster, key})) record->PutByteArray("b", running);
    if (!IsAlwaysRunByServer()) return record;
    const Room::Message spawn = Keys({{"5", kind.monster_id},
                                      {"6", kind.base_hp},
                                      {"7", 0},
                                      {"e", IsAnnounced() ? uint8_t{1} : uint8_t{3}},
                                      {"m", row.No},
                                      {"x", XAt(now)},
                                      {"y", -y},
                                      {"p1", kind.passive_option_id1},
                                      {"p2", kind.passive_option_id2}});
    for (const auto& [name, value] : *spawn) record->Put(name, value);
    return record;
}

ON_FIELD(Contents, TellOfMonsters) {
    Room& room = Room::Of(user);
    for (auto& [key, monster] : Monsters::Of(room).all) {
        if (monster.IsSpawnedByServer() && monster.hp > 0 && !monster.target) MonsterMind::Wake(room, monster);
        if (monster.IsSpawnedByServer() || monster.target || monster.hp < monster.kind.base_hp)
            message.GetGSArray("3")->AddGSObject(monster.Described(user.world.Now()));
    }
}

ON_FIELD(Exit, ShakeMonstersOff) {
    Room& room = Room::Of(user);
    Monsters& monsters = Monsters::Of(room);
    const int cid = message.GetInt("1");
    for (auto& [key, monster] : monsters.all) {
        // otherwise the monster would attack the player on return
        if (!monster.IsFieldBoss()) monster.wounds.erase(cid);
        if (monster.target == cid && !MonsterMind::TurnOnAnother(room, monster)) monsters.GiveUp(monster);
    }
}

// Clients report on the monsters that they control. Reports about dead ones are late, and ignored.

static Monster& Named(User& user, const Request& request) {
    Room* room = Room::Find(user);
    Monster* monster = room ? Monsters::Of(*room).Living(request.GetInt("1")) : nullptr;
    if (!monster) throw NoAnswer{};
    return *monster;
}

/// Where a character returned after a lost connection or a server restart. Its player may not be ready yet.
struct ComeBack {
    using NotSaved = void;
    bool isDue = false;
    std::optional<int> x;
};

ON_FIELD(PutAway, NoteWhoWasCutOff) { PlayedBy(user).Of<ComeBack>().isDue = !user.inGame; }

ON_WAKE(NoteWhoSlept) {
    for (auto& [id, account] : world.accounts)
        for (OwnedCharacter& each : account.Of<Belongings>().characters) each.Of<ComeBack>().isDue = true;
}

ON_FIELD(Join, LetHimFindHisFeet) {
    OwnedCharacter& character = PlayedBy(user);
    auto& [isDue, x] = character.Of<ComeBack>();
    x = std::exchange(isDue, false) ? std::optional(character.x) : std::nullopt;
}

/// Monsters ignore a returning character until it moves, or attacks them.
static bool IsLeftAlone(OwnedCharacter& character) {
    constexpr int step = 20; // pixels
    std::optional<int>& x = character.Of<ComeBack>().x;
    if (x && std::abs(character.x - *x) > step) x.reset();
    return x.has_value();
}

static Monster& Pursuer(User& user, const Request& request) {
    Monster& monster = Named(user, request);
    if (monster.IsRunByServer() || monster.target != PlayedBy(user).cid) throw NoAnswer{};
    return monster;
}

static void Notice(User& user, Monster& monster) {
    const int distance = monster.Ai().aggro_range / 2, x = WhereMoves(user).x;
    Monsters::Of(Room::Of(user)).Engage(monster, PlayedBy(user).cid, x + (monster.x < x ? -distance : distance));
}

COMMAND(REQUEST_BROADCAST_NORMAL_TARGET) {
    Monster& monster = Named(user, request);
    OwnedCharacter& seen = PlayedBy(user);
    if (request.GetInt("2") != seen.map || seen.hp <= 0 || (monster.target && monster.target != seen.cid)) return;
    if (IsLeftAlone(seen)) return;
    Room::Of(user).Tell(Protocol::REQUEST_BROADCAST_NORMAL_TARGET, Keys({{"1", monster.key}, {"2", seen.cid}}));
    Notice(user, monster);
}

COMMAND(REQUEST_BROADCAST_AI_TARGET) {
    Monster& monster = Named(user, request);
    OwnedCharacter& seen = PlayedBy(user);
    if (monster.IsAlwaysRunByServer() && seen.hp > 0 && !IsLeftAlone(seen) && monster.Follows(seen.x))
        Notice(user, monster);
}

COMMAND(REQUEST_BROADCAST_AI_GIVEUP) {
    Monster& monster = Pursuer(user, request);
    Monsters::Of(Room::Of(user)).GiveUpOn(user, monster);
}

// Not sent to the sender, whose monster would start and report its skill again.
COMMAND(REQUEST_CAST_MONSTER_SKILL) {
    const Monster& monster = Pursuer(user, request);
    Room::Of(user).Tell(Protocol::REQUEST_CAST_MONSTER_SKILL,
                        Keys({{"1", monster.key}, {"2", request.GetInt("2")}, {"8", monster.target}}), &user);
}

COMMAND(REQUEST_ATTACK_FIELD_PLAYER) {
    Monster& monster = Named(user, request);
    Room& room = Room::Of(user);
    OwnedCharacter& victim = PlayedBy(user);
    const int skillId = request.GetInt("2");
    const MonsterSkillData* skill = SampleTable<&MonsterSkillData::mskill_id>().Find(skillId);
    if (request.GetInt("6") != victim.cid || victim.hp <= 0 || monster.IsRunByServer() || (skillId && !skill)) return;
    if (monster.target != victim.cid && IsLeftAlone(victim)) return;

    DamageList list;
    Monsters::Of(room).Strike(monster, skill, victim, list);
    const Room::Message result = Keys({{"1", monster.key}, {"2", skillId}, {"3", list.entries}});
    user.Send(Protocol::REQUEST_ATTACK_FIELD_PLAYER, result);
    list.Add(AttackPacketType::Aggro, {AttackPacketType::Monster, monster.key}, victim.cid); // shows the attack
    room.Tell(Protocol::REQUEST_ATTACK_FIELD_PLAYER, result, &user);
}
