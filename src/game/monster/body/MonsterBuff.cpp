/*
 * Keeps a monster's buff list and ties its icons, effects and sounds to the monster's model. A
 * buff leaves the list through Drop, whether it is replaced or runs out.
 */
#include "game/monster/body/MonsterBuff.h"

#include "game/character/player/CharacterUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/body/MonsterHealth.h"
#include "user/character/BuffTimeData.h"

COMPONENT(MonsterBuff);

void MonsterBuff::Init(MonsterAI& monAI) {
    Clear();
    healthManager = m_MonsterHealth = monAI.monsterHealth;
    iconAnchor = monAI.charUIManager->uiholder;
    effectAnchor = &monAI.charUIManager->Object();
    soundAnchor = monAI.prefabDatas.sfxRoot;
}

void MonsterBuff::AddBuff(const Buff& buff) {
    // Removes a buff of the same group first, so a group is never in the list twice.
    Drop(buff->BuffGroup(), true);
    buffList->push_back(buff);
    ShowBuff(buff);
}

void MonsterBuff::AddBuffEffect(const Buff& buff) { CreateBuffEffect(buff, m_MonsterHealth->effectscale); }

void MonsterBuff::Drop(int group, bool force) {
    // Fetched before RemoveBuff, because it is still needed to erase the list entry.
    const Buff buff = FindBuff(group);
    if (!buff) return;
    RemoveBuff(group, force);
    std::erase(*buffList, buff);
}
