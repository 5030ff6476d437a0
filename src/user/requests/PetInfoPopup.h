#pragma once

struct PetGameData;

/// Opens the pet book's page for one kind of pet, without the rest of the book.
struct PetInfoPopup {
    static constexpr const char* PetKey = "PET"; // key of the request's value, a const PetGameData*
    static void Open(const PetGameData& pet);
};
