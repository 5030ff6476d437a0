#pragma once
#include <cstdint>
#include <functional>

namespace PetCommands {

/// Asks for all pets of the account, and sorts them to their lists. `onDone` follows only that.
void GetUserPetInvenList(std::function<void()> onDone);

// A pet in the house has grown, or stops growing. The answers say nothing.
void OnRequestGrowthPetComplete(int64_t seq);
void OnRequestGrowthPetEnd(int64_t seq);

} // namespace PetCommands
