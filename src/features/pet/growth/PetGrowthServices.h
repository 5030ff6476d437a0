#pragma once
#include "features/pet/window/PetServices.h"

/// Requests that make pets grow. Each success updates the account automatically, as in PetServices: it removes the
/// materials and deducts the price.
namespace PetGrowthServices {

using PetServices::Answered, PetServices::Pet;
using Pets = std::vector<Pet>;

bool LevelUp(RequestGuard& guard, const Pet& pet, const Pets& materials, int price, Answered answered);
bool ImproveSkill(RequestGuard& guard, const Pet& pet, const Pets& materials, int price, Answered answered);
bool Transcend(RequestGuard& guard, const Pet& pet, const Pet& material, int price, Answered answered);
/// Afterwards the account has a new object for the pet: look it up by its serial number.
bool Evolve(RequestGuard& guard, const Pet& pet, const Pets& materials, int price, Answered answered);

} // namespace PetGrowthServices
