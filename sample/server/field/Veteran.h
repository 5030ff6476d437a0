#pragma once
#include "sample/server/account/Belongings.h"
#include "sample/server/field/Hero.h"

/*
The hero of `./play --veteran`: experienced, rich, and with something to try in every feature. Tests can join with the
same hero: `Join(Veteran())`. Each feature adds its part in its own file:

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
Hero SecondVeteran(); // for a second client, within sight of the first hero

/// Kept in the world: whether accounts without a character get such a hero.
struct VeteransOnly {
    using NotSaved = void;
    bool on = false;
};
