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
    /// Whether the user has tickets, or a share of the guild's crop to harvest.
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
    void Leave(User& user); // the last one ends the run, unless all lost the connection together
    /// Leaves the run, or a room where the run no longer is. Refuses with NOT_IN_PROGRESS anywhere else.
    static void GoOut(User& user);
    /// Reserves a place for an invited player, even if a lost member has it. Returns false if it isn't free.
    bool Reserve(int place, int cid);
    void Invite(User& guest, int hostCid);
    void CallBack(User& user); // invites a member who lost the connection to return
    bool TakeBack(int cid); // cancels an invitation; false if there is none
    /// Gives an invited player a minute to come, starting now.
    void KeepPlace(int cid);
    /// A member who lost the connection has a minute to return, and another to accept the invitation back in.
    bool IsKeptFor(int cid) const { return lost.contains(cid) && PlaceOf(-cid) >= 0; }
    void SetReady(User& user);
    void Start();
    void GoOn(); // through the portal, when the stage is cleared
    void HasLoaded(User& user, int map); // a member who has loaded an earlier stage isn't there yet
    void SomethingDied();
    /// The most damage that this member can do per attack: simulated players help, but aren't better than players.
    int MostFrom(const User& member) const;
    void Pick(User& user, int card);

private:
    void TellOfExit(int cid, bool isKept) const;
    // after that time, counts the member as ready, or removes it if it has no entries left
    void CountAsReady(int cid, double inSeconds);
    void LoadStage(const DungeonData& next);
    void BeginOrWait(const User* asked = nullptr); // if waiting, tells those who are ready who is missing
    void BeginStage(const User* asked = nullptr);
    std::vector<int> Awaited() const; // members still loading the stage
    void LetCatchUp(User& user); // makes the member's client load the current stage
    void WakeMonsters();
    void TellOfMonsters(User& user) const; // sends the current state of the stage's monsters
    void Finish();
    Record ResultOf(User& user) const;

    int runs = 0; // started from this waiting room
    long long begunAt = 0;
    int leaderPlace = 0, lostLeader = 0; // a lost leader's cid: leads again after returning
    bool isCleared = false, isUnderWay = false; // the stage; isUnderWay: loaded by all, or started without the others
    std::set<int> ready, loaded;
    std::set<int> asleep; // didn't react in time, so aren't waited for until they send something
    std::set<int> lost; // members who lost the connection
    std::map<int, long long> keptSince; // the reserved places of invited and lost players
    std::map<int, int> picks; // the chosen reward card, by cid
};

/// What a character has done in the current run.
struct RunDeeds {
    using NotSaved = void;
    int damage = 0, kills = 0;
};
