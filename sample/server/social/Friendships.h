#pragma once
#include "sample/server/field/Room.h"
#include "user/badges/ContentsAlarm.h"

/// Friendships, friend requests, and when friend points can be sent: `world.Of<Friendships>()`. Characters are
/// identified by cid.
struct Friendships {
    static constexpr size_t Most = 30; // per character
    struct Request {
        int seq, from, to;
    };
    std::map<int, std::vector<int>> of; // each character's friends, oldest first
    std::vector<Request> requests;
    std::map<std::pair<int, int>, long long> nextPoint; // (from, to): earliest time
    std::map<int, long long> lastSeen;                  // only up to date for offline characters
    int lastSeq = 0;

    bool Are(int cid, int other) const;
    void Begin(int cid, int other);
    void End(int cid, int other);
    void Forget(int cid);                     // for a deleted character
    void Ask(World& world, int from, int to); // does nothing if already asked
    bool HasAsked(int from, int to) const;
    std::vector<Request> AskedOf(int cid) const;
};

/// Sends a chat line about `other` to the player of `cid`, if online; `isNew` adds a badge.
void TellOfFriend(World& world, int cid, int textId, const OwnedCharacter& other,
                  std::optional<ServerAlarmContentsType> isNew = {});

/// A character and its owner, online or not.
struct Known {
    Account* account;
    Belongings* own;
    OwnedCharacter* character;
    explicit operator bool() const { return character; }
};
Known FindCharacter(World& world, const std::function<bool(const OwnedCharacter&)>& isMeant);
Known FindCharacter(World& world, int cid);
