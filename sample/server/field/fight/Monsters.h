#pragma once
#include "ground/data/tables/monsters/MOBARRANGE.h"
#include "ground/data/tables/monsters/MonsterAIData.h"
#include "ground/data/tables/monsters/MonsterData.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Buffs.h"

struct MonsterSkillData;

/// One monster of a room. Clients run a plain one, and the server only keeps its books. A hybrid is the server's
/// while it fights; one that the server spawns, or that is in a party's dungeon, always is (MonsterMind.cpp).
struct Monster {
    static constexpr int BossGrade = 5;
    const int key;
    const MOBARRANGE& row;
    const MonsterData& kind;
    const bool isInDungeon = false;
    const bool isOfWave = false; // of a solo stage: the client runs it, whatever its kind

    int hp = kind.base_hp;
    int target = 0;          // a character's id
    long long respawnAt = 0; // while it is dead
    Buffs buffs;

    // While the server runs it. Positions are map pixels.
    int x = 0, y = 0, homeX = 0;
    int left = 0, right = 0;   // the ends of its area
    std::map<int, int> wounds; // how much each character has taken off it in this fight, by cid
    long long hadPreyAt = 0;   // when its prey was last within its reach
    struct {
        int fromX = 0;
        long long leftAt = 0, arrivesAt = 0;
    } walk; // to `x`, outside a fight
    uint8_t state = 0;
    int plan = 0;                     // counts up whenever what it was about to do is off
    std::map<int, long long> readyAt; // by skill; 0 is its normal attack

    bool IsSpawnedByServer() const { return row.RespawnTime2 != 0; }
    /// One who comes seldom: he keeps to his place, heals if nobody fights him there, and pays all who bring him down.
    bool IsFieldBoss() const {
        constexpr int seldom = 180; // seconds
        return row.RespawnTime2 >= seldom && kind.monster_grade == BossGrade;
    }
    /// He is an event for his whole map: clients raise the alarm, and see who has done most to bring him down.
    bool IsAnnounced() const {
        constexpr int hardlyEver = 300; // seconds
        return IsFieldBoss() && row.RespawnTime2 >= hardlyEver;
    }
    bool IsAlwaysRunByServer() const { return IsSpawnedByServer() || isInDungeon; }
    bool IsRunByServer() const { return IsAlwaysRunByServer() || (kind.field_ai_mode == 1 && !isOfWave); }
    /// Whether it goes after somebody who stands there. From beyond, nobody can fight it.
    bool Follows(int preyX) const;
    const MonsterAIData& Ai() const;
    int XAt(long long now) const; // on its walk
    /// As one hears of it who comes into its room.
    Room::Message Described(long long now) const;
    void WalkTo(int goal, long long now, int milliseconds) {
        walk = {XAt(now), now, now + milliseconds};
        x = goal;
    }
};

/// The monsters of a room, as its map arranges them.
class Monsters {
public:
    static Monsters& Of(Room& room);

    std::map<int, Monster> all; // by key
    Monster* Living(int key);   // null if it is dead or unknown

    /// It turns on that character, and is thought to stand at `x` if the server didn't know.
    void Engage(Monster& monster, int cid, int x);
    void GiveUp(Monster& monster);
    /// The same for a monster that this player's client runs: it may turn on another player.
    void GiveUpOn(User& user, Monster& monster);
    void Die(Monster& monster);
    /// Whether the death of one of that kind is still to count for somebody who stood by. A field boss's counts once.
    bool CountsFor(int cid, int slainKind);
    /// What its normal attack (no skill) or a skill does to a character.
    void Strike(Monster& monster, const MonsterSkillData* skill, OwnedCharacter& victim, DamageList& list);

private:
    void Respawn(Monster& monster);
    void GiveUpOnDead(int cid);
    Room* room = nullptr;
};

/// Runs a monster for the clients of its room, telling them each state that it enters.
namespace MonsterMind {

void Place(Room& room, Monster& monster);  // in the middle of its area
void Appear(Room& room, Monster& monster); // one that the server spawns
void Wake(Room& room, Monster& monster);   // it rests while the room is empty
void Chase(Room& room, Monster& monster);
bool TurnOnAnother(Room& room, Monster& monster); // false if nobody else fights it within its reach
void GoHome(Room& room, Monster& monster);

} // namespace MonsterMind
