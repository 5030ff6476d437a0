#pragma once
#include "engine/PerRun.h"
#include "engine/Routine.h"
#include "engine/Signal.h"

enum class eLocalGameType : int;
struct PlayerLocalGameData;

/// What the field asks of dungeons.
namespace DungeonCommands {

inline PerRun<int> MultiDungeonLevelLimit, ResourceDungeonLevelLimit, EventMultiDungeonLevelLimit;
inline PerRun<Signal<>> OnDungeonStart, OnDungeonClear;

inline PerRun<Routine> dungeonInfoRequestingRoutine;
Routine RequestLocalDungeonInfo();
PlayerLocalGameData GetPlayerLocalGameData(eLocalGameType type);
void UpdateDungeonInducing(); // the dungeon menu's badge
void ExitMultiDungeon();

} // namespace DungeonCommands
