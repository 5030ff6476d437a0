/*
 * Declares a pet inventory call that takes a callback without arguments.
 */
#pragma once
#include <functional>

namespace PetCommands {

void GetUserPetInvenList(std::function<void()> onDone);

} // namespace PetCommands
