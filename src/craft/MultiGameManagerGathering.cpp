/*
 * Gives MultiGameManager its exit request for Behemoth, still marked pending.
 */
#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::RequestExitBehemoth() { PENDING("fields with a time limit"); }
