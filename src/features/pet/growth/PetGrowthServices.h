#pragma once
#include "features/pet/window/PetServices.h"

/// Growing pets on the server. The account follows each success by itself, as with PetServices; the materials are gone
/// then, and the price is paid.
namespace PetGrowthServices {

using PetServices::Answered, PetServices::Pet;
using Pets = std::vector<Pet>;

bool LevelUp(RequestGuard& guard, const Pet& pet, const Pets& materials, int price, Answered answered);
bool ImproveSkill(RequestGuard& guard, const Pet& pet, const Pets& materials, int price, Answered answered);
bool Transcend(RequestGuard& guard, const Pet& pet, const Pet& material, int price, Answered answered);
/// The account has another object for it afterwards: ask for it by its serial number.
bool Evolve(RequestGuard& guard, const Pet& pet, const Pets& materials, int price, Answered answered);

} // namespace PetGrowthServices
