#pragma once
#include "ground/data/tables/dungeons/DungeonData.h"
#include "sample/server/field/Room.h"

#include <array>
#include <set>

/// A run through a party dungeon, including the waiting room. Its members are in a separate room, a new one for each
/// stage, and only the run tells them about each other.
class PartyRun : public Mortal {
public:
    static constexpr int Places = 8;

    static PartyRun* Find(User& user); // null if the user is in none
    static PartyRun& Of(User& user);   // refuses with NOT_IN_PROGRESS
    static std::shared_ptr<PartyRun> Find(World& world, int key);
    static std::shared_ptr<PartyRun> Open(User& user, const DungeonData& dungeon, bool isPublic);
    /// The first public run for that dungeon that is still waiting and has a free place; null if there is none.
    static std::shared_ptr<PartyRun> FindOpen(User& user, const DungeonData& dungeon);
    /// The row of a dungeon that the character can enter now. Refuses any other.
    static const DungeonData& Enterable(User& user, int dungeonId);
    /// Whether the user has a ticket if one is needed, or hasn't harvested the guild's current crop yet.
    static bool HasEntriesFor(User& user, const DungeonData& dungeon);

    PartyRun(World& world, int key, int channel, const DungeonData& dungeon)
        : world(world), key(key), channel(channel), dungeon(dungeon), stage(&dungeon) {}

    World& world;
    const int key, channel;
    const DungeonData& dungeon; // the first stage
    const DungeonData* stage;   // the current stage
    bool isPublic = false, isPlaying = false;
    std::array<int, Places> places{}; // the members' cids; negative: invited, or connection lost
    std::shared_ptr<Room> room;

    std::vector<User*> Members() const; // by place
    bool IsHarvest() const { return dungeon.DungeonType() == DungeonData::Type::CropDungeon; }
    int Leader() const { return places[leaderPlace]; }
    int PlaceOf(int cid) const; // -1: none; for cid 0, a free place
    void Tell(const Protocol* command, const Record& message, const User* except = nullptr) const;

    /// Gives the user a place and moves the user into the room. Call it after the reply.
    void Join(User& user);
    void Leave(User& user); // the run ends with its last member, unless all members lost the connection together
    /// Takes the user out of the run. Refuses users in no run with NOT_IN_PROGRESS, unless they are still in the room
    /// of a run that has ended.
    static void GoOut(User& user);
    /// Reserves a place for an invited player, even if a lost member has it. Returns false if it isn't free.
    bool Reserve(int place, int cid);
    void Invite(User& guest, int hostCid);
    void CallBack(User& user); // invites a member who lost the connection to return
    bool TakeBack(int cid); // frees the place kept for an invited or lost player; false if there is none
    /// Keeps the place of an invited or lost player for one minute from now.
    void KeepPlace(int cid);
    /// Whether a place is kept for a member who lost the connection: for one minute, and after the return for another
    /// minute, in which the member can accept the invitation back.
    bool IsKeptFor(int cid) const { return lost.contains(cid) && PlaceOf(-cid) >= 0; }
    void SetReady(User& user);
    void Start();
    void GoOn(); // through the portal, when the stage is cleared
    // call when the member's client has loaded `map`, which can still be that of an earlier stage
    void HasLoaded(User& user, int map);
    void SomethingDied();
    /// The most damage per attack: a simulated player is never stronger than the strongest real one. Real players have
    /// no limit.
    int MostFrom(const User& member) const;
    void Pick(User& user, int card);

private:
    void TellOfExit(int cid, bool isKept) const;
    // after that time, counts the member as ready, or removes a member who has no entries left
    void CountAsReady(int cid, double inSeconds);
    void LoadStage(const DungeonData& next);
    // starts the stage, or tells the members who are ready for whom they have to wait
    void BeginOrWait(const User* asked = nullptr);
    void BeginStage(const User* asked = nullptr);
    std::vector<int> Awaited() const; // members still loading the stage
    void LetCatchUp(User& user); // makes the member's client load the current stage
    void WakeMonsters();
    void TellOfMonsters(User& user) const; // sends the current state of the stage's monsters
    void Finish();
    Record ResultOf(User& user) const;

    int runs = 0; // the number of runs started from this waiting room
    long long begunAt = 0;
    // lostLeader: the cid of a leader who lost the connection, and leads again after returning
    int leaderPlace = 0, lostLeader = 0;
    // both about the current stage; isUnderWay: all members have loaded it, or it started without the slow ones
    bool isCleared = false, isUnderWay = false;
    std::set<int> ready, loaded;
    std::set<int> asleep; // members who didn't react in time: the others don't wait for them until they send something
    std::set<int> lost; // members who lost the connection
    std::map<int, long long> keptSince; // when places were reserved for invited and lost players, by cid
    std::map<int, int> picks; // the chosen reward card, by cid
};

/// What a character has done in the current run.
struct RunDeeds {
    using NotSaved = void;
    int damage = 0, kills = 0;
};
