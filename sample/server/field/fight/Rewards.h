#pragma once
#include "sample/server/field/Room.h"

struct MonsterData;

/// Adds experience. A level that it brings is written into `message` and told to the rest of the room.
void GainExp(User& user, int exp, GSObject& message);
/// What a monster is worth: a field boss is a feast, with a find for sure.
enum class Worth { Plain, Feast };
/// Gives the user that, and tells it.
void RewardKill(User& user, int monsterKey, const MonsterData& kind, Worth worth = Worth::Plain);
