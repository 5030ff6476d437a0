#include "features/pet/PetCommands.h"

#include "engine/Pending.h"
#include "game/field/MultiGameManager.h"

void PetCommands::GetUserPetInvenList(std::function<void()> onDone) { PENDING("the pet inventory", onDone()); }
