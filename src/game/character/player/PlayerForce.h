#pragma once
#include "engine/Signal.h"

/// Which other players are enemies (in a duel) and which are allies (in a party or team), by character id.
namespace PlayerForce {

void AddEnemy(int targetCid);
void RemoveEnemy(int targetCid);
bool isEnemy(int targetCid);
Signal<>& OnUpdateEnemy(); // raised after each call of Add… or Remove…, even if nothing changed
bool IsInDuel();           // game/duel: whether the hero is in a duel, after the countdown

void AddAlly(int targetCid);
void RemoveAlly(int targetCid);
bool isAlly(int targetCid);
Signal<>& OnUpdateAlly();

} // namespace PlayerForce
