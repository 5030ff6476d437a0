/*
 * Sends out a monster's attack in the way its broadcast type asks for, then tells the damage
 * manager that a hit is due. SetupAttackDamageManager has to run before the first attack, since
 * broadCast_Attack uses the manager unchecked.
 */
#include "game/monster/body/MonsterAttack.h"

#include "game/character/player/CharacterManager.h"
#include "game/hub/GameScene_Base.h"
#include "game/hub/MonsterRelays.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/body/MonsterHealth.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(MonsterAttack);

void MonsterAttack::SetupAttackDamageManager(MonsterHealth& health, AttackDamageManager::JudgementType judgementType) {
    attackDamageManager = std::make_shared<AttackDamageManager>(&health, judgementType);
}

void MonsterAttack::broadCast_Attack(MonsterAI& monAI, int skillID) {
    switch (monAI.createDatas.broadCastType) {
        using enum eI_BroadCastType;
    case NONE: return;
    case CLIENT: MonsterRelays::SendAttackPlayerDamage(monAI, monAI.aggro.playerInit, skillID); break;
    case LOCAL: MonsterRelays::SendAttackPlayerDamage(monAI, OwnCharacter(), skillID); break;
    case SERVER:
    case HYBRID:
        // No request is sent for these types. Only the normal attack signals its hit here; a skill
        // does nothing.
        if (skillID == 0) attackDamageManager->OnDoHit(0, 1);
        return;
    case TUTORIAL:
        const auto scene = GameScene_Base::Current();
        // The tutorial scene can refuse the attack, and then neither OnAttack nor the hit follows.
        if (!scene || !scene->MonsterDoDamage(monAI.monsterKey(), monAI.monsterDatas.monsterID(), skillID)) return;
        monAI.OnAttack();
    }
    attackDamageManager->OnCheckAndDoHit(skillID, 1);
}

void MonsterAttack::OnFrame() {
    // There is no manager before the setup or after OnQuit.
    if (attackDamageManager) attackDamageManager->Update();
}

void MonsterAttack::OnDestroy() {
    if (attackDamageManager) attackDamageManager->OnDestroy();
}
