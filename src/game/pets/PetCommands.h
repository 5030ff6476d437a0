#pragma once
#include "ground/net/RequestGuard.h"

class FObject;

namespace PetCommands {

/// Asks for all pets of the account, and sorts them to their lists. `onDone` follows only that.
void GetUserPetInvenList(std::function<void()> onDone);

// A pet in the house has grown, or stops growing and leaves its place. Pet and house take what the reply changes, also
// when the window has gone; `toWindow` comes after that.

using ToWindow = std::function<void(const RequestGuard::Answer&)>;
void OnRequestGrowthPetComplete(RequestGuard& guard, int64_t seq, ToWindow toWindow = {});
void OnRequestGrowthPetEnd(RequestGuard& guard, const Ref<FObject>& pet, ToWindow toWindow = {});

} // namespace PetCommands
