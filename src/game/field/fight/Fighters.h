#pragma once
#include "game/character/player/PlayerCharacterInit.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "user/character/OwnData.h"

/// Finds the characters and monsters named in fight messages. Null if they aren't in the field.
namespace Fighters {

inline Ref<PlayerCharacterInit> Character(int cid) { return CharacterManager::Instance()->GetPlayerCharacterInit(cid); }
inline Ref<MonsterAI> Monster(int key) { return MonsterSpawnManager::Instance()->GetMonsterAI(key); }

inline Faction FactionOf(int cid) { return IsOwnCharacter(cid) ? Faction::Player : Faction::OtherPlayer; }

} // namespace Fighters
