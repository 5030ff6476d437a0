#pragma once
#include "sample/server/User.h"

struct OwnedCharacter;

/// An account's progress in the main tutorial. Tests and bots have already finished it, unless they set a step:
///     OnServer([](::User& user) { FirstSteps::Of(user).step = 3; });
struct FirstSteps {
    static constexpr int Done = 14;
    int step = Done;
    static FirstSteps& Of(User& user);

    /// Removes the weapon and the skills on the buttons, because the tutorial teaches how to equip them.
    static void Undress(User& user, OwnedCharacter& made);
};

/// Whether new accounts start with the tutorial.
struct TutorialForAll {
    using NotSaved = void;
    bool on = false;
};
