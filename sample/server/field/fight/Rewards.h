#pragma once
#include "sample/server/field/Room.h"

struct MonsterData;

/// Adds experience. If the character levels up, this is written into `message`, and the rest of the room is told.
void GainExp(User& user, int exp, GSObject& message);
/// How much a monster's death pays: a field boss pays much more, and always drops something.
enum class Worth { Plain, Feast };
/// Gives the rewards for a killed monster to the user, and tells the user's client.
void RewardKill(User& user, int monsterKey, const MonsterData& kind, Worth worth = Worth::Plain);
