#pragma once
#include "sample/server/field/Room.h"
#include "user/badges/ContentsAlarm.h"

/// Who is whose friend, who would like to be, and who may send whom a friend point: `world.Of<Friendships>()`. All by
/// cid.
struct Friendships {
    static constexpr size_t Most = 30; // friends of one character
    struct Request {
        int seq, from, to;
    };
    std::map<int, std::vector<int>> of; // the oldest first
    std::vector<Request> requests;
    std::map<std::pair<int, int>, long long> nextPoint; // from whom to whom, and when
    std::map<int, long long> lastSeen;                  // of those who don't play now
    int lastSeq = 0;

    bool Are(int cid, int other) const;
    void Begin(int cid, int other);
    void End(int cid, int other);
    void Forget(int cid);                     // who is no more
    void Ask(World& world, int from, int to); // once, until it is answered
    bool HasAsked(int from, int to) const;
    std::vector<Request> AskedOf(int cid) const;
};

/// A line in the chat of whoever plays, about another. It may bring a badge.
void TellOfFriend(World& world, int cid, int textId, const OwnedCharacter& other,
                  std::optional<ServerAlarmContentsType> isNew = {});

/// A character, whether it is played now or not.
struct Known {
    Account* account;
    Belongings* own;
    OwnedCharacter* character;
    explicit operator bool() const { return character; }
};
Known FindCharacter(World& world, const std::function<bool(const OwnedCharacter&)>& isMeant);
Known FindCharacter(World& world, int cid);
