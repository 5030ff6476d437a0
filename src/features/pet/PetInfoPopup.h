#pragma once

struct PetGameData;

/// A kind of pet's page of the pet book, alone.
struct PetInfoPopup {
    static void Open(const PetGameData& pet);
};
