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
        Join,     // the reply to a join, with the character in "1"; the user isn't in a room yet
        Enter,    // the user has entered a room; the message isn't sent
        Contents, // sent to a user who has entered a room, about what is there
        Describe, // sent to others, about the user
        Exit,     // sent to the others when the user leaves; the user is still in the room
        Kill,     // sent to the user who has killed a monster, whose type is in "id"
        PutAway,  // the user stops playing the character; the message isn't sent
        Moments
    };
    FieldHook(Moment moment, void (*function)(User&, GSObject&));
    static void Run(Moment moment, User& user, GSObject& message);
};

/// The character that the user has joined with. Refuses with NOT_EXISTS if the user hasn't joined.
OwnedCharacter& PlayedBy(User& user);
/// Takes the user out of the field, and selects that character; 0: none.
void ChooseCharacter(User& user, int cid);
int ChosenCharacter(const User& user); // 0: none
User* WhoPlays(World& world, int cid); // null if nobody does
/// Sends a message to the members of a party or guild, wherever they are.
void TellMembers(World& world, const auto& members, const Protocol* command, const Record& message, int exceptCid) {
    for (const auto& each : members)
        if (User* user = each.cid == exceptCid ? nullptr : WhoPlays(world, each.cid)) user->Send(command, message);
}

class Room : public Mortal, public Memory, public std::enable_shared_from_this<Room> {
public:
    using Message = Record;

    using Memory::Of;
    static Room* Find(User& user);
    static Room& Of(User& user); // refuses with NOT_EXISTS if the user isn't in one
    /// The shared room of a map, created on first use and then kept. Refuses an unknown map.
    static Room& OfMap(World& world, int mapIndex, int channel = 1);
    /// A separate room for a dungeon run, a match or a house. Destroyed when it is empty and no one holds a pointer.
    static std::shared_ptr<Room> Open(World& world, int mapIndex, int channel = 1);
    Room(World& world, const MapInfoData& map, int channel);

    World& world;
    const MapInfoData& map;
    const int id, channel;    // see Channels.h
    const int seed;           // for monsters that clients control; never negative
    const long long openedAt; // in the world's time
    bool IsSeparate() const;
    bool IsTimeLimited() const; // whether players can stay on this map only for a short time
    // clients don't show invitations in other rooms
    bool ShowsInvitations() const { return !IsSeparate() && !IsTimeLimited(); }
    // whether clients are told who is here, who enters and who leaves; if false, the feature sends its own messages
    bool tellsOfMembers = true;
    int64_t UpTime() const { return world.Now() - openedAt; }

    const std::vector<User*>& Members() const { return members; } // in order of arrival
    User* Member(int cid) const;                                  // null if not in this room
    void Tell(const Protocol* command, const Message& message, const User* except = nullptr) const;
    /// The x where a user who arrives at that point appears: next to others who stand there. The reply must contain it.
    int PlaceFor(const User& user, int x, int y) const;

    /// Moves the user from the old room to a map, at that pixel, and tells the user and the others about each other.
    /// While answering a request, call it in `user.AfterReply`. `contents` can contain extra keys.
    static void Enter(User& user, int mapIndex, int x, int y, Message contents = Keys({}));
    static void Enter(User& user, std::shared_ptr<Room> room, int x, int y, Message contents = Keys({}));
    /// Like Enter, for a common arrival point, which the client already knows: places the user next to others there.
    static void Arrive(User& user, int mapIndex, int x, int y);
    /// Moves the user from a separate room back to where the user was before. In a shared room, enters the current map
    /// again. If the connection is lost in a separate room, the next join leads back in the same way.
    static void GoBack(User& user, Message contents = Keys({}));
    /// Like GoBack, but also writes the destination into the reply, as the client expects for every exit. Revives a
    /// dead character.
    static void AnswerGoingBack(User& user, GSObject& reply);
    /// Like AnswerGoingBack, but without a request: sends the reply to that command as a message of its own.
    static void SendBack(User& user, const Protocol* command);
    static void Leave(User& user); // does nothing for a user in no room
    /// The user's character in the format for other clients.
    static Message Described(User& user);

private:
    std::vector<User*> members;
};

struct MapPlace {
    int x = 0, y = 0;
};
/// A character's current position, even while it walks or climbs and its client reports nothing.
MapPlace WhereMoves(User& user);  // Moves.cpp
void EndWalk(User& user);         // call this when the user attacks, which ends a walk
void ShowWhereAllAre(User& user); // sends the user the current positions of all others in the room

/// If the character is in a separate room, moves it back to where it was before.
void PlaceOutside(OwnedCharacter& character);
