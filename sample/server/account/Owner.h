#pragma once
#include "sample/server/World.h"

/// The account of a character: `character.Kept<Owner>()`. Null if it wasn't created for an account.
struct Owner {
    World* world = nullptr;
    Account* account = nullptr;
};
