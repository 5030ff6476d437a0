#pragma once
#include "sample/server/User.h"
#include "sample/server/account/Records.h"

struct MapInfoData;

/*
Where the players on one map meet. A feature stores its data there with `room.Of<Monsters>()`, ties timers to the room,
and adds its keys to the field's messages, all in its own file:

    ON_FIELD(Contents, TellOfMonsters) { message.PutGSArray("3", Room::Of(user).Of<Monsters>().Listed()); }
    COMMAND(REQUEST_STOP_CHARGE) {
        Room::Of(user).Tell(Protocol::REQUEST_STOP_CHARGE, Keys({{"1", PlayedBy(user).cid}}));
    }
*/
#define ON_FIELD(moment, name)                                   \
    static void name(User& user, GSObject& message);             \
    static const FieldHook hook_##name(FieldHook::moment, name); \
    static void name([[maybe_unused]] User& user, [[maybe_unused]] GSObject& message)

struct FieldHook {
    enum Moment {
        Join,     // the reply to a join, with the character under "1"; the user is in no room yet
        Enter,    // the user has entered a room; nobody gets the message
        Contents, // what a user who has entered a room is told of it
        Describe, // what others are told of the user
        Exit,     // what the others are told when the user leaves; the user is still in the room
        Kill,     // what the user is told of a monster that it has killed, whose kind is under "id"
        PutAway,  // the user stops playing its character; nobody gets the message
        Moments
    };
    FieldHook(Moment moment, void (*function)(User&, GSObject&));
    static void Run(Moment moment, User& user, GSObject& message);
};

/// The character that a user has joined with; refuses with NOT_EXISTS before that.
OwnedCharacter& PlayedBy(User& user);
/// Takes the user out of the field, to play that character; 0 is none.
void ChooseCharacter(User& user, int cid);
int ChosenCharacter(const User& user); // 0: none yet
User* WhoPlays(World& world, int cid); // null for nobody
/// Tells the members of a group, a party's or a guild's, wherever they play.
void TellMembers(World& world, const auto& members, const Protocol* command, const Record& message, int exceptCid) {
    for (const auto& each : members)
        if (User* user = each.cid == exceptCid ? nullptr : WhoPlays(world, each.cid)) user->Send(command, message);
}

class Room : public Mortal, public Memory, public std::enable_shared_from_this<Room> {
public:
    using Message = Record;

    using Memory::Of;
    static Room* Find(User& user);
    static Room& Of(User& user); // refuses with NOT_EXISTS where there is none
    /// It stays once it is open; refuses an unknown map.
    static Room& OfMap(World& world, int mapIndex, int channel = 1);
    /// A separate one for a run, a match or a house. It ends when nobody is in it and nobody keeps it.
    static std::shared_ptr<Room> Open(World& world, int mapIndex, int channel = 1);
    Room(World& world, const MapInfoData& map, int channel);

    World& world;
    const MapInfoData& map;
    const int id, channel;    // see Channels.h
    const int seed;           // for the monsters that clients run; never below 0
    const long long openedAt; // by the world's clock
    bool IsSeparate() const;
    bool IsTimeLimited() const; // who is led in there is led out again before long
    bool ShowsInvitations() const { return !IsSeparate() && !IsTimeLimited(); } // elsewhere clients don't ask
    bool tellsOfMembers = true; // of who is there, comes and leaves; false: the feature does, in its own messages
    int64_t UpTime() const { return world.Now() - openedAt; }

    const std::vector<User*>& Members() const { return members; } // in the order in which they came
    User* Member(int cid) const;                                  // null if that one isn't here
    void Tell(const Protocol* command, const Message& message, const User* except = nullptr) const;
    /// From the left, where he arrives at that point: beside whoever stands there. The answer to him must name it.
    int PlaceFor(const User& user, int x, int y) const;

    /// Out of the old room and into the field of a map, at that pixel: the user hears of all that is there, the others
    /// of the user. Inside an answer it belongs in `user.AfterReply`. `contents` may hold further keys.
    static void Enter(User& user, int mapIndex, int x, int y, Message contents = Keys({}));
    static void Enter(User& user, std::shared_ptr<Room> room, int x, int y, Message contents = Keys({}));
    /// The same at a point to which many come and that his client knows by itself: beside whoever stands there.
    static void Arrive(User& user, int mapIndex, int x, int y);
    /// Out of the separate rooms, to where the user stood before; where it is in none, it enters its map anew. The next
    /// join of one who was lost in there leads to the same place.
    static void GoBack(User& user, Message contents = Keys({}));
    /// The same after an answer that tells where to, as the client expects of every way out. Who fell in there stands
    /// up again.
    static void AnswerGoingBack(User& user, GSObject& reply);
    /// The same for one who hasn't asked: the message is the answer to that command.
    static void SendBack(User& user, const Protocol* command);
    static void Leave(User& user); // nothing for one who is in none
    /// The user's character as others see it.
    static Message Described(User& user);

private:
    std::vector<User*> members;
};

struct MapPlace {
    int x = 0, y = 0;
};
/// One who walks or climbs is further than he has told.
MapPlace WhereMoves(User& user);  // Moves.cpp
void EndWalk(User& user);         // who strikes stands there, and tells of his next step
void ShowWhereAllAre(User& user); // whose client has put them elsewhere

/// Puts the character back to where it stood before it went into separate rooms, if it is in one.
void PlaceOutside(OwnedCharacter& character);
