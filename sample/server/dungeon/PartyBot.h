#pragma once
#include "sample/server/field/FieldBot.h"

#include <set>

/// A simulated player in party dungeons. It accepts invitations, drinks a potion when hurt, and picks a card after a
/// player has. It leaves once only its companions are left, or a minute later if the player lost the connection. The
/// player leads: the bot follows, and attacks only monsters that the player has attacked. If the player does nothing
/// for a while, it attacks the nearest ones. It knows monsters only from the server's messages.
///     PartyBot isa(bot);
///     isa.Step(); // about ten times per second, before the bot's record is cleared
class PartyBot {
public:
    explicit PartyBot(FieldBot& bot) : bot(bot) {}
    void Step();
    bool IsAway() const { return isAway; } // whether the bot has left the field for a dungeon
    int firstChoice = 0;                   // the card that the bot picks; if it is taken, the next free one
    // cids of the other simulated players: the bot doesn't stay in a dungeon for them
    std::set<int> companions;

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
    } outside;                     // the bot's position before the run
    std::set<int> others;          // others in the run, by cid
    int firstMap = 0, nextMap = 0; // of the run, and of the next stage
    int place = 0;                 // the bot's slot in the waiting room
    /// The player who last did something.
    struct {
        int x = 0;
        HORIZONTALINPUT way = HORIZONTALINPUT::NONE;
        long long since = 0;
        int XAt(long long now) const { return x + static_cast<int>((now - since) * 3 / 10) * static_cast<int>(way); }
    } leader;
    std::map<int, int> monsters;   // x position by key, for the current stage
    std::set<int> struck;          // monsters attacked by a player
    std::vector<int> targets;      // monsters hit by the bot's last attack
    int wounds = 0;                // damage that the bot has taken
    HORIZONTALINPUT heading{};
    int card = 0;
    // when the bot attacks without waiting for a player
    long long leadsAt = 0;
    long long strikesAt = 0, picksAt = 0, returnsAt = 0, leavesAt = 0; // 0: not planned
};
