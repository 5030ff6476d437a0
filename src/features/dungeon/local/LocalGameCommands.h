#pragma once
#include "engine/net/GSObject.h"
#include "ground/data/tables/dungeons/eLocalGameType.h"

#include <functional>

class PlayerLocalGameData;
struct InfiniteTowerData;

/// The dungeons that the client plays out by itself. The server allows a start and hands out an accept code; the end is
/// reported with that code, and answered with the gifts.
namespace LocalGameCommands {

using Action = std::function<void()>;

PlayerLocalGameData* GetPlayerLocalGameData(eLocalGameType type); // null for the kinds without one
const InfiniteTowerData* LocalGameData();                         // the stage that was started last

/// Enters a stage, or within the dungeon the next one. Ask the type's CheckPoint first.
void StartLocalGame(const InfiniteTowerData& stageData, eLocalGameType type);
void sendLocalGame_Start(); // the tower's start, which is only due after the countdown
/// `showResultUI` hears whether the clear counted.
void RequestLocalGame_End(eLocalGameType type, const Record& sendObj, bool isCleared,
                          std::function<void(bool isCleared)> showResultUI);
void Request_OUT_LOCAL_DUNGEON(Action onRefused = {});
void LeaveIfInside(); // what closes a dungeon's window does

/// Runs the action once the player's standing is known: at once if it is of today, unless it is forced to ask.
void RequestLocalGame_Info(eLocalGameType type, Action afterAction = {}, bool forceUpdate = false);
void RequestLocalGame_Resource(Action afterAction = {}, bool forceUpdate = false);
void RequestLocalGame_Buy(eLocalGameType type, std::function<void(const Record& reply)> afterAction);

} // namespace LocalGameCommands
