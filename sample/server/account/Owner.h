#pragma once
#include "sample/server/World.h"

/// Whose a character is: `character.Kept<Owner>()`. Null for one that was never made for an account.
struct Owner {
    World* world = nullptr;
    Account* account = nullptr;
};
