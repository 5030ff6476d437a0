#pragma once
#include "engine/Ref.h"

class GSObject;
class MonsterAI;
class PlayerCharacterInit;
struct MonsterSkillGameData;

/// Messages about monsters between clients (game/field/fight/MonsterRelays.cpp). Each client only sends what concerns
/// its own hero.
struct MonsterRelays {
    static void SendAttackPlayerDamage(const MonsterAI& monAI, Ref<PlayerCharacterInit> victim, int skillID);
    static void Request_BroadCast_AI_Target(const MonsterAI& monAI); // for monsters controlled by the server
    static void Request_BroadCast_Normal_Target(const MonsterAI& monAI, Ref<PlayerCharacterInit> target);
    static void Send_BroadCast_AI_GiveUp(const MonsterAI& monAI);
    static void Send_Cast_Monster_Skill(int monsterKey, bool aggroIsPlayerMine, const MonsterSkillGameData& skill);
    static void OnMonsterSendAIData(const GSObject& data, float delayedTime);
};
