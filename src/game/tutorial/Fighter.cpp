#include "game/tutorial/Fighter.h"

#include "ground/data/tables/monsters/MonsterGameData.h"
#include "user/character/CharacterStats.h"
#include "user/character/UserCharacterData.h"

/// Returns the kind that beats `kind`. Kinds 1 to `count` form a circle: each is weak to the previous one, and 1 is
/// weak to the last.
static int BeatenBy(int kind, int count, int otherwise) {
    return kind == 1 ? count : kind > 1 && kind <= count ? kind - 1 : otherwise;
}

GameScene_Tutorial::Fighter::Fighter(const UserCharacterData& character, const CharacterStats& stats)
    : faction(character.CharacterFaction()), life(stats.hp), level(character.Level()), accuracy(stats.accuracy),
      dodge(stats.dodge), attack(stats.attack), magicDef(stats.magicalDefense), defense(stats.physicalDefense),
      critChance(stats.criticalChance), critMultiplier(stats.criticalDamagePoint), weapon(character.primaryWeaponItem) {
}

GameScene_Tutorial::Fighter::Fighter(const MonsterGameData& monster)
    : faction(Faction::Monster), life(monster.stat.hp), level(monster.stat.level), accuracy(monster.stat.accuracyRate),
      dodge(monster.stat.dodgeRate), attack(monster.stat.atk), magicDef(monster.stat.mDef), defense(monster.stat.def),
      critChance(monster.stat.criticalRate), critMultiplier(monster.stat.criticalDmg),
      weakness_attr(BeatenBy(static_cast<int>(monster.attributeType), 4, static_cast<int>(monster.attributeType))),
      weakness_type(BeatenBy(static_cast<int>(monster.mobType), 8, 0)) {}
