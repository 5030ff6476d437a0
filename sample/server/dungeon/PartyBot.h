#pragma once
#include "sample/server/field/FieldBot.h"

/// Another player in party dungeons: it comes when it is invited, fights along, picks a card, and leaves once somebody
/// else has.
///     PartyBot isa(bot);
///     isa.Step(); // some ten times a second, before the bot's record is cleared
class PartyBot {
public:
    explicit PartyBot(FieldBot& bot) : bot(bot) {}
    void Step();
    bool IsAway() const { return isAway; } // from the field
    int firstChoice = 0;                   // the card that it picks, or the next that is free

private:
    void Hear(const Bot::Message& message);
    void Fight();
    void Pick();
    void GoBack();

    FieldBot& bot;
    bool isAway = false, fights = false;
    std::vector<int> monsters; // of the stage
    int card = 0;
    long long strikesAt = 0, picksAt = 0, returnsAt = 0; // 0: it doesn't
};
