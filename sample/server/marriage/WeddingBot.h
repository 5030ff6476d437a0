#pragma once
#include "sample/server/field/FieldBot.h"

/// Another player who says yes: to a proposal, to an invitation, to a divorce. In the hall it gets ready, fights along
/// and tosses the bouquet, if it is the bride.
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

    FieldBot& bot;
    bool isAway = false;
    int partner = 0; // in the hall; 0: it is a guest
    std::vector<int> monsters;
    long long strikesAt = 0; // 0: it doesn't
    struct Deed {
        long long due;
        const Protocol* command;
        Record payload;
    };
    std::vector<Deed> deeds;
};
