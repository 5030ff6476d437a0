#pragma once
#include <functional>

namespace PetCommands {

/// Requests all pets of the account and sorts them into their lists. `onDone` is only called on success.
void GetUserPetInvenList(std::function<void()> onDone);

} // namespace PetCommands
