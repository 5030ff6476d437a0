#include "features/dungeon/DungeonCommands.h"

#include "engine/Pending.h"
#include "features/dungeon/PlayerLocalGameData.h"
#include "game/field/MultiGameManager.h"

Routine DungeonCommands::RequestLocalDungeonInfo() {
    PENDING("solo dungeons");
    co_return;
}
PlayerLocalGameData DungeonCommands::GetPlayerLocalGameData(eLocalGameType) {
    return PENDING("solo dungeons", PlayerLocalGameData{});
}
void DungeonCommands::UpdateDungeonInducing() { PENDING("the dungeon badge"); }
void DungeonCommands::ResetDungeonTicket() { PENDING("the reset of dungeon tickets"); }
void DungeonCommands::ResetEventDungeonTicket() { PENDING("the reset of dungeon tickets"); }
