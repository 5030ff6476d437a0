#pragma once
#include "features/marriage/ceremony/WeddingStep.h"
#include "sample/server/field/FieldBot.h"

#include <set>

/// Another player who says yes: to a proposal, to an invitation, to a divorce. In the hall it gets ready, fights along
/// and tosses the bouquet, if it is the bride. It leaves when the ceremony is over, or when the others of the couple
/// have been gone for a minute.
///     WeddingBot isa(bot);
///     isa.Step(); // some ten times a second, before the bot's record is cleared
class WeddingBot {
public:
    explicit WeddingBot(FieldBot& bot) : bot(bot) {}
    void Step();
    bool IsAway() const { return isAway; } // from the field

private:
    void Hear(const Bot::Message& message);
    void Later(int milliseconds, const Protocol* command, const Record& payload);
    void Fight();
    void Enter(const GSObject& hall);
    void HearOfStep(const GSObject& told);
    void SeeWhoIsThere(); // of the couple
    void Leave(const GSObject& way);

    FieldBot& bot;
    bool isAway = false;
    // In the hall:
    WeddingStep step{};
    bool isBride = false;
    std::set<int> couple, present; // but itself, by cid
    long long leavesAt = 0;        // 0: it stays
    std::vector<int> monsters;
    long long strikesAt = 0; // 0: it doesn't
    struct Deed {
        long long due;
        const Protocol* command;
        Record payload;
    };
    std::vector<Deed> deeds;
};
