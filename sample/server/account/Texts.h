#pragma once
#include "sample/server/User.h"

/// The texts that the server itself sends or searches, in the language that the player reads.
std::string TextFor(User& user, int textId);

struct ReadLanguage {
    int key = 2; // as Language has it; told whenever the client asks for its account
};
