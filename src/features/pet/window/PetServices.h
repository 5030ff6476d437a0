#pragma once
#include "ground/net/RequestGuard.h"

class UserPetData;

/// What the pets' window asks of the server. The account follows each success by itself; `answered` is for the window.
/// Each is false, and asks nothing, while another request of that guard is out.
namespace PetServices {

using Pet = std::shared_ptr<UserPetData>;
using Answered = std::function<void(const RequestGuard::Answer&)>;

/// Into a character's position, 1 to 3, whose pet becomes free.
bool EquipPet(RequestGuard& guard, int position, const Pet& pet, int cid, const Pet& occupant, Answered answered);
bool UnequipPet(RequestGuard& guard, const Pet& pet, Answered answered);
bool DestroyPet(RequestGuard& guard, const Pet& pet, int cid, Answered answered);

void FollowPets(); // the hero fights with what the worn pets are now

/// The diamonds that one more slot costs now; it falls with the wait for a free one.
int ExpansionPrice();
float SecondsToFreeExpansion(); // 0 or less: it is free
bool ExpandInventory(RequestGuard& guard, int price, Answered answered);

} // namespace PetServices
