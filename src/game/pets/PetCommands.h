#pragma once
#include <functional>

namespace PetCommands {

/// Asks for all pets of the account, and sorts them to their lists. `onDone` follows only that.
void GetUserPetInvenList(std::function<void()> onDone);

} // namespace PetCommands
