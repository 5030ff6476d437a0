#pragma once
#include "features/marriage/ceremony/WeddingStep.h"
#include "sample/server/field/FieldBot.h"

#include <set>

/// A simulated player who accepts proposals, invitations and divorces. In the hall it gets ready, joins the fight and,
/// if it is the bride, tosses the bouquet. It leaves after the ceremony, or when the couple has been gone for a minute.
///     WeddingBot isa(bot);
///     isa.Step(); // about ten times per second, before the bot's record is cleared
class WeddingBot {
public:
    explicit WeddingBot(FieldBot& bot) : bot(bot) {}
    void Step();
    bool IsAway() const { return isAway; } // not in the field

private:
    void Hear(const Bot::Message& message);
    void Later(int milliseconds, const Protocol* command, const Record& payload);
    void Fight();
    void Enter(const GSObject& hall);
    void HearOfStep(const GSObject& told);
    void SeeWhoIsThere(); // whether the couple is there
    void Leave(const GSObject& way);

    FieldBot& bot;
    bool isAway = false;
    // Used in the hall:
    WeddingStep step{};
    bool isBride = false;
    std::set<int> couple, present; // without the bot itself, by cid
    long long leavesAt = 0;        // 0: not planned
    std::vector<int> monsters;
    long long strikesAt = 0; // 0: not planned
    struct Deed {
        long long due;
        const Protocol* command;
        Record payload;
    };
    std::vector<Deed> deeds;
};
