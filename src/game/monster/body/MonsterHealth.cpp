/*
 * Fills a monster's health from its table data, finds or makes the box in which it can be hit, and
 * decides whether a hit may land. Init links the monster's state first, because SetMonsterHitBox
 * writes to it, then derives the sizes from that box and ends by hiding the monster. A pet gets a
 * character state but no monAI, so CanHit is false for it.
 */
#include "game/monster/body/MonsterHealth.h"

#include "engine/BoxCollider.h"
#include "engine/models/ModelRenderer.h"
#include "game/character/model/components/ModelPrefabConfig.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/body/MonsterBuff.h"
#include "ground/core/Debugs.h"

COMPONENT(MonsterHealth);

void MonsterHealth::Init(MonsterAI& monster) {
    monAI = &monster;
    CharacterState = monster.characterState;
    charBuffManager = monster.monsterBuff;
    fv = maxFv = 0;
    SetMaxHP(monster.monsterDatas.maxHP());
    SetHP(monster.monsterDatas.curHP());
    characterName = monster.monsterDatas.monsterName();
    SetMonsterHitBox();

    const float scale = monster.monsterDatas.modelScale(); // this scale hasn't been applied to the model yet
    const Rect box = HitAreaWorldCoord();
    actualWidth = scale * box.width;
    actualHeight = scale * box.height;
    actualCenterHeight = actualHeight / 2;
    effectscale = hitArea->size.y * hitArea->size.z * scale;
    monster.prefabDatas.SetCharActive(monster, false, 0);
}

void MonsterHealth::SetMonsterHitBox() {
    Object().name = std::to_string(id);
    const auto config = monAI ? monAI->prefabDatas.modelConfig : nullptr;

    const auto boxes = config ? config->boxColliders : Object().GetAllInChildren<BoxCollider>();
    if (boxes.size() > 1) Debugs::LogError("Too many boxcolliders in children. Using first instance of boxcollider.");
    // Without a collider the model gets a box one unit high with its centre half a unit up, so the
    // box stands on the object's origin.
    if (boxes.empty()) {
        hitArea = Object().Add<BoxCollider>();
        hitArea->size = {0.5f, 1, 0.5f};
        hitArea->center = {0, 0.5f, 0};
    } else hitArea = boxes.front();

    matList.clear();
    for (const auto& skin : config ? config->skinnedMeshRenderers : Object().GetAllInChildren<SkinnedMeshRenderer>())
        for (const auto& material : skin->OwnMaterials()) matList.push_back(material);
    CharacterState->isDying = false;
}

bool MonsterHealth::isLockedMonster() const {
    return monAI && monAI->monsterDatas.isFieldNormal() && monAI->aggro.isLocked();
}

// The state check is a range and depends on the order of eAiStateType: a state inserted between
// PATROL and ATTACK becomes hittable.
bool MonsterHealth::CanHit() const {
    if (!monAI || CharacterState->isDying || isLockedMonster()) return false;
    return monAI->AiStateType() >= eAiStateType::PATROL && monAI->AiStateType() <= eAiStateType::ATTACK;
}

void MonsterHealth::RemoveDebufF(int sleepBuffGroupID) {
    if (charBuffManager) charBuffManager->OnBuffTimeEnd(sleepBuffGroupID);
}
