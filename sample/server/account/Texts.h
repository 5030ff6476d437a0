#pragma once
#include "sample/server/User.h"

/// A text that the server itself sends or searches, in the player's language.
std::string TextFor(User& user, int textId);

/// The language that the account's client has sent. Simulated players have none.
struct ReadLanguage {
    int key = 2; // see Language; sent whenever the client requests its account
};
bool IsPlayer(const User& user);
