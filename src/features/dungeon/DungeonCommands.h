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
/// Joins a room that was promoted in the chat, on another server if need be.
void SendAcceptDungeonPromotion(int dungeonKey, int dungeonId, bool needServerChange, const std::string& accountKey,
                                int channel);

} // namespace DungeonCommands
