#pragma once
#include "game/tutorial/GameScene_Tutorial.h"
#include "ground/core/ValueSets.h"

class CharacterStats;
class UserCharacterData;
struct ItemGameData;
struct MonsterGameData;

/// One side's values in a fight that the client calculates itself.
struct GameScene_Tutorial::Fighter {
    Fighter() = default;
    Fighter(const UserCharacterData& character, const CharacterStats& stats);
    explicit Fighter(const MonsterGameData& monster);

    Faction faction = Faction::None;
    int life = 0, level = 0, accuracy = 0, dodge = 0, attack = 0, magicDef = 0, defense = 0;
    int critChance = 0, critMultiplier = 0;
    const ItemGameData* weapon = nullptr;
    // the attribute and kind of pet to which this side is weak; by default none
    int weakness_attr = 5, weakness_type = -1;
    bool isImmune = false; // immune to magic
};
