#pragma once
#include "sample/server/User.h"

/// The texts that the server itself sends or searches, in the language that the player reads.
std::string TextFor(User& user, int textId);

/// Of an account whose client has told it: the world's own players have none.
struct ReadLanguage {
    int key = 2; // as Language has it; told whenever the client asks for its account
};
bool IsPlayer(const User& user);
