#pragma once
#include <memory>
#include <string>
#include <vector>

class UserPetData;

/// Every pet of the account: the free ones, then those of the playing character, then those of the others.
std::vector<std::shared_ptr<UserPetData>> AllPetsOfAccount();
/// Those under one of the pet windows' attribute tabs.
std::vector<std::shared_ptr<UserPetData>> PetsUnderTab(std::vector<std::shared_ptr<UserPetData>> pets, int tab);
std::vector<std::string> PetTabNames();
