#pragma once
#include "ground/data/tables/monsters/MOBARRANGE.h"
#include "ground/data/tables/monsters/MonsterAIData.h"
#include "ground/data/tables/monsters/MonsterData.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Buffs.h"

struct MonsterSkillData;

/// A monster in a room. Clients control plain ones, and the server only tracks their state. The server controls hybrids
/// while they fight, and always those that it spawns or that are in party dungeons (MonsterMind.cpp).
struct Monster {
    static constexpr int BossGrade = 5;
    const int key;
    const MOBARRANGE& row;
    const MonsterData& kind;
    const bool isInDungeon = false;
    const bool isOfWave = false; // in a solo stage: always controlled by the client

    int hp = kind.base_hp;
    int target = 0;          // a character's id
    long long respawnAt = 0; // while dead
    Buffs buffs;

    // Used while the server controls it. Positions are map pixels.
    int x = 0, y = 0, homeX = 0;
    int left = 0, right = 0;   // the ends of its area
    std::map<int, int> wounds; // damage by each character in this fight, by cid
    long long hadPreyAt = 0;   // when its target was last within reach
    struct {
        int fromX = 0;
        long long leftAt = 0, arrivesAt = 0;
    } walk; // to `x`, when not fighting
    uint8_t state = 0;
    int plan = 0;                     // incremented to cancel its scheduled action
    std::map<int, long long> readyAt; // by skill; 0 is its normal attack

    bool IsSpawnedByServer() const { return row.RespawnTime2 != 0; }
    /// A boss that respawns rarely. It stays in its area, heals if no one fights it there, and rewards every attacker.
    bool IsFieldBoss() const {
        constexpr int seldom = 180; // seconds
        return row.RespawnTime2 >= seldom && kind.monster_grade == BossGrade;
    }
    /// A field boss that is an event for its whole map: clients show a warning, and later who did the most damage.
    bool IsAnnounced() const {
        constexpr int hardlyEver = 300; // seconds
        return IsFieldBoss() && row.RespawnTime2 >= hardlyEver;
    }
    bool IsAlwaysRunByServer() const { return IsSpawnedByServer() || isInDungeon; }
    bool IsRunByServer() const { return IsAlwaysRunByServer() || (kind.field_ai_mode == 1 && !isOfWave); }
    /// Whether it pursues someone at that position. Players further away can't fight it.
    bool Follows(int preyX) const;
    const MonsterAIData& Ai() const;
    int XAt(long long now) const; // while it walks
    /// Its state, for a client that enters the room.
    Room::Message Described(long long now) const;
    void WalkTo(int goal, long long now, int milliseconds) {
        walk = {XAt(now), now, now + milliseconds};
        x = goal;
    }
};

/// The monsters in a room, placed as in the map's tables.
class Monsters {
public:
    static Monsters& Of(Room& room);

    std::map<int, Monster> all; // by key
    Monster* Living(int key);   // null if dead or unknown

    /// Makes the monster fight that character. `x` is its assumed position, if the server doesn't know it.
    void Engage(Monster& monster, int cid, int x);
    void GiveUp(Monster& monster);
    /// For a monster that this player's client runs: it attacks another player, or gives up if there is none.
    void GiveUpOn(User& user, Monster& monster);
    void Die(Monster& monster);
    /// Whether the death of such a monster still counts for someone who was nearby. A field boss's counts only once.
    bool CountsFor(int cid, int slainKind);
    /// Attacks a character with a skill, or normally if `skill` is null.
    void Strike(Monster& monster, const MonsterSkillData* skill, OwnedCharacter& victim, DamageList& list);

private:
    void Respawn(Monster& monster);
    void GiveUpOnDead(int cid);
    Room* room = nullptr;
};

/// Controls a monster for the clients in its room, and sends them each state that it enters.
namespace MonsterMind {

void Place(Room& room, Monster& monster);  // in the middle of its area
void Appear(Room& room, Monster& monster); // for one that the server spawns
void Wake(Room& room, Monster& monster);   // monsters pause while the room is empty
void Chase(Room& room, Monster& monster);
bool TurnOnAnother(Room& room, Monster& monster); // false if no one else in reach is fighting it
void GoHome(Room& room, Monster& monster);

} // namespace MonsterMind
