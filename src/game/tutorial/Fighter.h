#pragma once
#include "game/tutorial/GameScene_Tutorial.h"
#include "ground/core/ValueSets.h"

class CharacterStats;
class UserCharacterData;
struct ItemGameData;
struct MonsterGameData;

/// What one side brings into a fight that the client works out itself.
struct GameScene_Tutorial::Fighter {
    Fighter() = default;
    Fighter(const UserCharacterData& character, const CharacterStats& stats);
    explicit Fighter(const MonsterGameData& monster);

    Faction faction = Faction::None;
    int life = 0, level = 0, accuracy = 0, dodge = 0, attack = 0, magicDef = 0, defense = 0;
    int critChance = 0, critMultiplier = 0;
    const ItemGameData* weapon = nullptr;
    int weakness_attr = 5, weakness_type = -1; // the attribute and the kind of pet that hurt it more; these are none
    bool isImmune = false;                     // to magic
};
