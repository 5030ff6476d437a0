#pragma once
#include "ground/data/tables/dungeons/DungeonData.h"
#include "sample/server/field/Room.h"

#include <array>
#include <set>

/// A party dungeon that is under way, from the waiting room on. Its members stand in a separate room, a new one for
/// each stage, and hear of each other from the run alone.
class PartyRun : public Mortal {
public:
    static constexpr int Places = 8;

    static PartyRun* Find(User& user); // null for one who is in none
    static PartyRun& Of(User& user);   // refuses with NOT_IN_PROGRESS
    static std::shared_ptr<PartyRun> Find(World& world, int key);
    static std::shared_ptr<PartyRun> Open(User& user, const DungeonData& dungeon, bool isPublic);
    /// The first public room of that dungeon with a free place; null if there is none.
    static std::shared_ptr<PartyRun> FindOpen(User& user, const DungeonData& dungeon);
    /// The row of a dungeon that the character may enter now; refuses any other.
    static const DungeonData& Enterable(User& user, int dungeonId);
    /// Whether he has tickets, or his share of the guild's crop to bring in.
    static bool HasEntriesFor(User& user, const DungeonData& dungeon);

    PartyRun(World& world, int key, int channel, const DungeonData& dungeon)
        : world(world), key(key), channel(channel), dungeon(dungeon), stage(&dungeon) {}

    World& world;
    const int key, channel;
    const DungeonData& dungeon; // its first stage
    const DungeonData* stage;   // the one that is played
    bool isPublic = false, isPlaying = false;
    std::array<int, Places> places{}; // a member's cid; below 0 one who is invited, or cut off
    std::shared_ptr<Room> room;

    std::vector<User*> Members() const; // by their places
    bool IsHarvest() const { return dungeon.DungeonType() == DungeonData::Type::CropDungeon; }
    int Leader() const { return places[leaderPlace]; }
    int PlaceOf(int cid) const; // -1 for one who has none; 0 looks for a free one
    void Tell(const Protocol* command, const Record& message, const User* except = nullptr) const;

    /// Takes a place, and the user into the room: call it once the answer is sent.
    void Join(User& user);
    void Leave(User& user); // the last one ends the run, unless all were cut off together
    /// Out of his run, or of a room where the others have gone on without him; refuses with NOT_IN_PROGRESS elsewhere.
    static void GoOut(User& user);
    /// For one who is invited, also instead of one who was cut off; false if it isn't free.
    bool Reserve(int place, int cid);
    void Invite(User& guest, int hostCid);
    void CallBack(User& user); // who was cut off
    bool TakeBack(int cid); // an invitation; false for one who isn't invited, or has come already
    /// Who is invited has a minute to come, from now on.
    void KeepPlace(int cid);
    /// One who lost his connection has a minute to come back, and another to follow the invitation that he finds, into
    /// the stage that is played, too.
    bool IsKeptFor(int cid) const { return lost.contains(cid) && PlaceOf(-cid) >= 0; }
    void SetReady(User& user);
    void Start();
    void GoOn(); // through the portal, once the stage is cleared
    void HasLoaded(User& user, int map); // one who has loaded an earlier stage is still on his way
    void SomethingDied();
    /// How hard one may strike here: the world's own people help players, and don't outdo them.
    int MostFrom(const User& member) const;
    void Pick(User& user, int card);

private:
    void TellOfExit(int cid, bool isKept) const;
    void CountAsReady(int cid, double inSeconds); // or as gone, without entries; or the others couldn't start
    void LoadStage(const DungeonData& next);
    void BeginOrWait(const User* asked = nullptr); // the latter tells those who have loaded it for whom
    void BeginStage(const User* asked = nullptr);
    std::vector<int> Awaited() const; // who still loads the stage
    void LetCatchUp(User& user); // with the stage
    void WakeMonsters();
    void TellOfMonsters(User& user) const; // as they are by now
    void Finish();
    Record ResultOf(User& user) const;

    int runs = 0; // from this room
    long long begunAt = 0;
    int leaderPlace = 0, lostLeader = 0; // the latter's cid: he leads again once he is back
    bool isCleared = false, isUnderWay = false; // the stage: the latter once all have loaded it, or waited enough
    std::set<int> ready, loaded;
    std::set<int> asleep; // they were waited for in vain, and won't be again until they say something
    std::set<int> lost; // who lost their connections
    std::map<int, long long> keptSince; // the places of those who are invited, or lost
    std::map<int, int> picks; // who picked which card
};

/// What a character has done since its run began.
struct RunDeeds {
    using OfThisRun = void;
    int damage = 0, kills = 0;
};
