/*
 * Keeps MultiGameManager's pet inventory request, with its completion callback, apart.
 */
#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::GetUserPetInvenList(Action onDone) { PENDING("the pet inventory", onDone()); }
