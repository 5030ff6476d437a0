#pragma once
#include "sample/server/field/FieldBot.h"

#include <set>

/// Another player in party dungeons: it comes when it is invited, drinks a potion when it is hurt, picks a card after
/// another has, and leaves once only its companions are left, a minute later if the player's connection was lost. He
/// leads: it goes where he goes, and strikes only what he has struck. Once he has done nothing for a while, it goes
/// from one monster to the next, by what the server tells of them.
///     PartyBot isa(bot);
///     isa.Step(); // some ten times a second, before the bot's record is cleared
class PartyBot {
public:
    explicit PartyBot(FieldBot& bot) : bot(bot) {}
    void Step();
    bool IsAway() const { return isAway; } // from the field
    int firstChoice = 0;                   // the card that it picks, or the next that is free
    std::set<int> companions;              // the world's own people, by cid: it doesn't stay for them

private:
    void Hear(const Bot::Message& message);
    void HearOfStage(const GSObject& told);
    void HearOfStep(const GSObject& told);
    void HearOfMonster(const GSObject& told);
    void HearOfBlow(const GSObject& told);
    void HearOfWounds(const GSArray& blow);
    void HearOfPick(const GSObject& told);
    void Fight();
    void GoTo(int x, int farthest, int nearest);
    void Head(HORIZONTALINPUT direction);
    void Pick();
    bool IsPlayers(int cid) const { return cid != bot.cid && !companions.contains(cid); }
    bool IsLeftBehind() const { return std::ranges::includes(companions, others); }
    void GoBack();

    FieldBot& bot;
    bool isAway = false, fights = false, isToPick = false;
    struct {
        int x = 0, y = 0;
    } outside;                     // where it stood before
    std::set<int> others;          // who are in the run with it, by cid
    int firstMap = 0, nextMap = 0; // of the run, and of the stage to come
    int place = 0;                 // in its room
    /// The player who has done something at last.
    struct {
        int x = 0;
        HORIZONTALINPUT way = HORIZONTALINPUT::NONE;
        long long since = 0;
        int XAt(long long now) const { return x + static_cast<int>((now - since) * 3 / 10) * static_cast<int>(way); }
    } leader;
    std::map<int, int> monsters;   // of the stage: where each is, by key
    std::set<int> struck;          // of them, by a player
    std::vector<int> targets;      // those that it struck at last
    int wounds = 0;                // of its own life
    HORIZONTALINPUT heading{};
    int card = 0;
    long long leadsAt = 0;                                             // unless a player strikes before
    long long strikesAt = 0, picksAt = 0, returnsAt = 0, leavesAt = 0; // 0: it doesn't
};
