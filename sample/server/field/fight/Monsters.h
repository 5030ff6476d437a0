#pragma once
#include "ground/data/tables/monsters/MOBARRANGE.h"
#include "ground/data/tables/monsters/MonsterAIData.h"
#include "ground/data/tables/monsters/MonsterData.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Buffs.h"

struct MonsterSkillData;

/// A monster in a room. Most are controlled by clients, and the server only tracks their state. The server controls
/// those with `field_ai_mode` 1, those that it spawns, and those in party dungeons and at weddings (MonsterMind.cpp).
struct Monster {
    static constexpr int BossGrade = 5;
    const int key;
    const MOBARRANGE& row;
    const MonsterData& kind;
    const bool isInDungeon = false;
    const bool isOfWave = false; // belongs to a wave of a solo dungeon, so the client always controls it

    int hp = kind.base_hp;
    int target = 0;          // a character's id
    long long respawnAt = 0; // while dead
    Buffs buffs;

    // These are used while the server controls the monster. Positions are map pixels.
    int x = 0, y = 0, homeX = 0;
    int left = 0, right = 0;   // the ends of the monster's area
    std::map<int, int> wounds; // damage by each character in this fight, by cid
    long long hadPreyAt = 0;   // when its target was last within reach
    struct {
        int fromX = 0;
        long long leftAt = 0, arrivesAt = 0;
    } walk; // to `x`, when not fighting
    uint8_t state = 0;
    int plan = 0;                     // incremented to cancel the monster's scheduled action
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
    /// Whether the monster pursues a character at that x. One that the server always controls can't be hit from further
    /// away.
    bool Follows(int preyX) const;
    const MonsterAIData& Ai() const;
    int XAt(long long now) const; // the current x, even while the monster walks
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

    /// Makes the monster fight that character. `x` is the monster's assumed position, if the server doesn't know it.
    void Engage(Monster& monster, int cid, int x);
    void GiveUp(Monster& monster);
    /// For a monster controlled by this user's client: makes it attack another player who has fought it. If there is
    /// none, it gives up.
    void GiveUpOn(User& user, Monster& monster);
    void Die(Monster& monster);
    /// Whether the death of a monster of this kind counts for the quests of a party member nearby. A field boss counts
    /// only once for each member.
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
void Appear(Room& room, Monster& monster); // shows a monster that the server spawns
void Wake(Room& room, Monster& monster);   // monsters pause while the room is empty
void Chase(Room& room, Monster& monster);
bool TurnOnAnother(Room& room, Monster& monster); // false if no other character in reach is fighting the monster
void GoHome(Room& room, Monster& monster);

} // namespace MonsterMind
