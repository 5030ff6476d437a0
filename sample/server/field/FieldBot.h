#pragma once
#include "ground/net/wire/MovementPacket.h"
#include "sample/server/Bot.h"
#include "sample/server/field/Hero.h"

/// Whom a description of others is of, by cid.
int CidOf(const GSObject& described);

/// Another player in the field. It knows nothing of the ground: it stays at its height, and reckons how far it has
/// walked by the clock. The server has dealt with each step when the call returns. It leaves when it is destroyed.
///     FieldBot isa(server, {.name = "Isa", .x = 500, .y = 800});
///     isa.Walk(HORIZONTALINPUT::RIGHT), Wait(1), isa.Stop();
class FieldBot : public Bot {
public:
    FieldBot(Server& server, const Hero& hero);

    const int cid;
    Payload joined, contents; // the join's reply, and the latest room as it was on entering
    int X() const;            // in map pixels
    int y = 0;

    void Walk(HORIZONTALINPUT direction);
    void Stop();
    void Jump(); // on in the direction in which it walks
    void Step(MovementPacketType type, HORIZONTALINPUT h = {}, VERTICALINPUT v = {});
    void TakePortal(int eventNo);   // to another map
    void StandAt(int atX, int atY); // where the server has put it
    void Strike(int otherCid);      // with its weapon, wherever the other stands
    void AcceptFriends();           // all who have asked
    void StrikeMonsters(const std::vector<int>& keys, bool isToTheRight); // doesn't wait for the server

private:
    void Blow(int skill, const std::vector<int>& monsters, bool isToTheRight, const std::vector<int>& players);
    void Arrive(int atX, int atY);
    int startX = 0, facing = 1;
    long long startedAt = 0;
    HORIZONTALINPUT walking = HORIZONTALINPUT::NONE;
};
