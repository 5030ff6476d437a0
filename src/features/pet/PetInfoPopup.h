#pragma once
#include "engine/Pending.h"

struct PetGameData;

/// A pet's page of the pet book, alone.
struct PetInfoPopup {
    static void Open(const PetGameData& pet) { PENDING("the pet book"); }
};
