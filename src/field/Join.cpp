#include "engine/Pending.h"
#include "field/MultiGameManager.h"

void MultiGameManager::SendJoinGameMap(const DCharSimpleInfo&) { PENDING("joining maps"); }
void MultiGameManager::SendReJoinGameMap() { PENDING("joining maps"); }
void MultiGameManager::SendJoinGameMap_ServerChange(bool) { PENDING("joining maps"); }
