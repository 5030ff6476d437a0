#pragma once
#include "sample/server/account/Belongings.h"
#include "sample/server/field/Hero.h"

/*
The hero of `./play --veteran`: far along, rich, and with something to try in every feature. A test joins with the same
one: `Join(Veteran())`. Each feature gives its share in a file of its own:

    VETERAN(GiveBait) { hero.Give(user.world, Bait, 99); }
*/
#define VETERAN(name)                                  \
    static void name(User& user, OwnedCharacter& hero); \
    static const VeteranGift veteran_##name(name);      \
    static void name([[maybe_unused]] User& user, [[maybe_unused]] OwnedCharacter& hero)

struct VeteranGift {
    explicit VeteranGift(void (*give)(User&, OwnedCharacter&));
};

Hero Veteran();
Hero SecondVeteran(); // of a second client, in sight of the first

/// Kept in the world: whether an account without a character is given one such hero.
struct VeteransOnly {
    using OfThisRun = void;
    bool on = false;
};
