#pragma once
#include <memory>
#include <string>
#include <vector>

class UserPetData;

/// All pets of the account: first unequipped ones, then those of the current hero, then those of the other heroes.
std::vector<std::shared_ptr<UserPetData>> AllPetsOfAccount();
/// The pets for one of the element tabs in the pet windows.
std::vector<std::shared_ptr<UserPetData>> PetsUnderTab(std::vector<std::shared_ptr<UserPetData>> pets, int tab);
std::vector<std::string> PetTabNames();
