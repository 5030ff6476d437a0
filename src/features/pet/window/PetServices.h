#pragma once
#include "ground/net/RequestGuard.h"

class UserPetData;

/// Requests of the pet window. Each success updates the account automatically; `answered` is for the window. They
/// return false, and send nothing, while the guard waits for another reply.
namespace PetServices {

using Pet = std::shared_ptr<UserPetData>;
using Answered = std::function<void(const RequestGuard::Answer&)>;

/// Equips a pet in one of a hero's slots, 1 to 3. The previous pet in that slot (`occupant`) is unequipped.
bool EquipPet(RequestGuard& guard, int position, const Pet& pet, int cid, const Pet& occupant, Answered answered);
bool UnequipPet(RequestGuard& guard, const Pet& pet, Answered answered);
bool DestroyPet(RequestGuard& guard, const Pet& pet, int cid, Answered answered);

void FollowPets(); // updates the hero's fighting pets after a change

/// The current price of one more slot, in diamonds. The price falls until the slot is free.
int ExpansionPrice();
float SecondsToFreeExpansion(); // 0 or less if the next slot is free now
bool ExpandInventory(RequestGuard& guard, int price, Answered answered);

} // namespace PetServices
