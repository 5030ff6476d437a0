#pragma once
#include "sample/server/field/Room.h"

struct MonsterData;

/// Adds experience. A level that it brings is written into `message` and told to the rest of the room.
void GainExp(User& user, int exp, GSObject& message);
/// Gives the user, and tells it of, what a monster is worth.
void RewardKill(User& user, int monsterKey, const MonsterData& kind);
