#pragma once

struct PetGameData;

/// A kind of pet's page of the pet book, alone.
struct PetInfoPopup {
    static constexpr const char* PetKey = "PET"; // of its request, a const PetGameData*
    static void Open(const PetGameData& pet);
};
