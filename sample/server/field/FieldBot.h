#pragma once
#include "ground/net/wire/MovementPacket.h"
#include "sample/server/Bot.h"
#include "sample/server/field/Hero.h"

/// The character id in a description of another player.
int CidOf(const GSObject& described);

/// Another player in the field. It doesn't know the ground: it stays at its height, and calculates its position from
/// the time it has walked. Calls return when the server has handled them. Destroying the object makes it leave.
///     FieldBot isa(server, {.name = "Isa", .x = 500, .y = 800});
///     isa.Walk(HORIZONTALINPUT::RIGHT), Wait(1), isa.Stop();
class FieldBot : public Bot {
public:
    FieldBot(Server& server, const Hero& hero);

    const int cid;
    Payload joined, contents; // the reply to the join, and the room's contents when last entered
    int X() const;            // in map pixels
    HORIZONTALINPUT Direction() const { return walking; }
    int y = 0;

    void Walk(HORIZONTALINPUT direction);
    void Stop();
    void Jump(); // in the direction it is walking
    void Step(MovementPacketType type, HORIZONTALINPUT h = {}, VERTICALINPUT v = {});
    void TakePortal(int eventNo);   // to another map
    void StandAt(int atX, int atY); // call this after the server has moved the bot
    void Strike(int otherCid);      // with the bot's weapon, at any distance
    void AcceptFriends();           // accepts all friend requests
    void StrikeMonsters(const std::vector<int>& keys, bool isToTheRight); // doesn't wait for the server

private:
    void Blow(int skill, const std::vector<int>& monsters, bool isToTheRight, const std::vector<int>& players);
    void Arrive(int atX, int atY);
    int startX = 0, facing = 1;
    long long startedAt = 0;
    HORIZONTALINPUT walking = HORIZONTALINPUT::NONE;
};
