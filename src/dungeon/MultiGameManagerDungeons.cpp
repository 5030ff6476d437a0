/*
 * Gathers the dungeon-related methods of MultiGameManager, each of which passes a short
 * description of its feature to PENDING.
 */
#include "dungeon/PlayerLocalGameData.h"
#include "engine/Pending.h"
#include "field/MultiGameManager.h"

Routine MultiGameManager::RequestLocalDungeonInfo() {
    PENDING("solo dungeons");
    // Makes this a coroutine, so callers get a Routine that ends without yielding.
    co_return;
}
PlayerLocalGameData MultiGameManager::GetPlayerLocalGameData(eLocalGameType) const {
    // The second argument is the result: a default-constructed PlayerLocalGameData.
    return PENDING("solo dungeons", PlayerLocalGameData{});
}
void MultiGameManager::UpdateDungeonInducing() { PENDING("the dungeon badge"); }
void MultiGameManager::ExitMultiDungeon() { PENDING("leaving a party's dungeon"); }
