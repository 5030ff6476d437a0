#include "engine/Pending.h"
#include "field/MultiGameManager.h"

Routine MultiGameManager::RequestLocalDungeonInfo() {
    PENDING("solo dungeons");
    co_return;
}
void MultiGameManager::UpdateDungeonInducing() { PENDING("the dungeon badge"); }
void MultiGameManager::ExitMultiDungeon() { PENDING("leaving a party's dungeon"); }
