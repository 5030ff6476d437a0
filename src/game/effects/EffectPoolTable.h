#pragma once

/// The pools for frequently used effects: the type, the field of EffectPoolData that has its sizes, and the parent of
/// its objects. Constants::<field>_String is the template's name.
#define EFFECT_POOLS(ROW) \
    ROW(DAMAGE_TEXT_NUM, damageText_Num, dmgTxtRoot) \
    ROW(DAMAGE_TEXT_IMG, damageText_Img, dmgTxtRoot) \
    ROW(ITEM_DROP, itemDrop, itemDropRoot) \
    ROW(TOKEN_DROP, tokenDrop, itemDropRoot) \
    ROW(MONSTER_ATK_NORMAL, monsterAtk_Normal, monsterAtkRoot) \
    ROW(MONSTER_ATK_NONE, monsterAtk_None, monsterAtkRoot) \
    ROW(MONSTER_ATK_WATER, monsterAtk_Water, monsterAtkRoot) \
    ROW(MONSTER_ATK_FIRE, monsterAtk_Fire, monsterAtkRoot) \
    ROW(MONSTER_ATK_EARTH, monsterAtk_Earth, monsterAtkRoot) \
    ROW(MONSTER_ATK_WIND, monsterAtk_Wind, monsterAtkRoot) \
    ROW(MONSTER_ATK_DARK, monsterAtk_Dark, monsterAtkRoot) \
    ROW(MONSTER_SKILL_AREA_CIRCLE, monsterSkillArea_Circle, monsterEtcRoot) \
    ROW(MONSTER_SKILL_AREA_SQUARE, monsterSkillArea_Square, monsterEtcRoot) \
    ROW(BOSS_START, bossStart, monsterEtcRoot) \
    ROW(BOSS_DEAD, bossDead, monsterEtcRoot) \
    ROW(EPIC_BOSS_DEAD, epicBossDead, monsterEtcRoot) \
    ROW(PLAYER_ATK_NORMAL01, playerAtk_Normal_1, playerAtkRoot) \
    ROW(PLAYER_ATK_NORMAL02, playerAtk_Normal_2, playerAtkRoot) \
    ROW(PLAYER_ATK_NORMAL03, playerAtk_Normal_3, playerAtkRoot) \
    ROW(PLAYER_ATK_NORMAL04, playerAtk_Normal_4, playerAtkRoot) \
    ROW(PLAYER_ATK_NORMAL05, playerAtk_Normal_5, playerAtkRoot) \
    ROW(PLAYER_ATK_NORMAL06, playerAtk_Normal_6, playerAtkRoot) \
    ROW(PLAYER_ATK_SKILL01, playerAtk_Skill_1, playerAtkRoot) \
    ROW(PLAYER_ATK_SKILL02, playerAtk_Skill_2, playerAtkRoot) \
    ROW(PLAYER_ATK_SKILL03, playerAtk_Skill_3, playerAtkRoot) \
    ROW(PLAYER_ATK_SKILL04, playerAtk_Skill_4, playerAtkRoot) \
    ROW(PLAYER_ATK_SKILL05, playerAtk_Skill_5, playerAtkRoot) \
    ROW(PLAYER_ATK_SKILL06, playerAtk_Skill_6, playerAtkRoot) \
    ROW(PLAYER_ATK_CRITICAL01, playerAtk_Critical_1, playerAtkRoot) \
    ROW(PLAYER_ATK_CRITICAL02, playerAtk_Critical_2, playerAtkRoot) \
    ROW(PLAYER_ATK_CRITICAL03, playerAtk_Critical_3, playerAtkRoot) \
    ROW(PLAYER_ATK_CRITICAL04, playerAtk_Critical_4, playerAtkRoot) \
    ROW(PLAYER_ATK_CRITICAL05, playerAtk_Critical_5, playerAtkRoot) \
    ROW(PLAYER_ATK_CRITICAL06, playerAtk_Critical_6, playerAtkRoot)
