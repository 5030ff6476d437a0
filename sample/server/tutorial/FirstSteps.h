#pragma once
#include "sample/server/User.h"

struct OwnedCharacter;

/// How far an account has come in the main tutorial. Tests and bots are past it, unless they say otherwise:
///     OnServer([](::User& user) { FirstSteps::Of(user).step = 3; });
struct FirstSteps {
    static constexpr int Done = 14;
    int step = Done;
    static FirstSteps& Of(User& user);

    /// Its hero has to take his weapon in hand and to put a skill on a button himself.
    static void Undress(User& user, OwnedCharacter& made);
};

/// Whether new accounts begin at the beginning.
struct TutorialForAll {
    using OfThisRun = void;
    bool on = false;
};
