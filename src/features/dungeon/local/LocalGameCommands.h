#pragma once
#include "engine/net/GSObject.h"
#include "ground/data/tables/dungeons/eLocalGameType.h"

#include <functional>

class PlayerLocalGameData;
struct InfiniteTowerData;

/// The solo dungeons, which run on the client. The server allows each start and sends an accept code. The client
/// reports the end with that code, and receives the gifts.
namespace LocalGameCommands {

using Action = std::function<void()>;

PlayerLocalGameData* GetPlayerLocalGameData(eLocalGameType type); // null for types that have none
const InfiniteTowerData* LocalGameData();                         // the last stage that was started

/// Enters a dungeon, or its next stage. Call CheckPoint of the type's data first.
void StartLocalGame(const InfiniteTowerData& stageData, eLocalGameType type);
void sendLocalGame_Start(); // the tower's start is only sent after the countdown
/// `showResultUI` receives whether the stage counts as cleared.
void RequestLocalGame_End(eLocalGameType type, const Record& sendObj, bool isCleared,
                          std::function<void(bool isCleared)> showResultUI);
void Request_OUT_LOCAL_DUNGEON(Action onRefused = {});
void LeaveIfInside(); // called when a dungeon's window is closed

/// Calls the action once the player's entries are known: immediately if they were loaded today, unless `forceUpdate`.
void RequestLocalGame_Info(eLocalGameType type, Action afterAction = {}, bool forceUpdate = false);
void RequestLocalGame_Resource(Action afterAction = {}, bool forceUpdate = false);
void RequestLocalGame_Buy(eLocalGameType type, std::function<void(const Record& reply)> afterAction);

} // namespace LocalGameCommands
