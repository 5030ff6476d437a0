#include "game/monster/ai/AggroInfo.h"

#include <algorithm>

#include "game/character/player/PlayerCharacterInit.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "user/character/OwnData.h"

int AggroInfo::cid() const { return isExist() ? playerInit->CurrentCharacterData()->CID : 0; }
bool AggroInfo::isPlayerMine() const { return isExist() && playerInit->IsPlayer(); }
bool AggroInfo::IsPartyMember() const { return isExist() && playerInit->m_bIsPartyMember; }

void AggroInfo::AddAggro(MonsterAI& monAI, int newCid) {
    if (newCid == 0 || newCid == cid() || monAI.AiStateType() == eAiStateType::DEAD) return;
    playerInit = CharacterManager::Instance()->GetPlayerCharacterInit(newCid);
    if (!playerInit) return RemoveAggro(monAI);
    if (!IsExistInAggroList(monAI)) MonsterSpawnManager::Instance()->playerAggroList.push_back(&monAI);
    monAI.serverAIDatas.Init(monAI.Object().Position().XY());
}

void AggroInfo::AddAggro(MonsterAI& monAI) {
    monAI.serverAIDatas.Init(monAI.Object().Position().XY());
    if (const auto own = FindOwnData()) AddAggro(monAI, own->CID);
}

void AggroInfo::RemoveAggro(MonsterAI& monAI) {
    std::erase(MonsterSpawnManager::Instance()->playerAggroList, &monAI);
    playerInit = nullptr;
}

bool AggroInfo::IsExistInAggroList(const MonsterAI& monAI) {
    return std::ranges::any_of(MonsterSpawnManager::Instance()->playerAggroList,
                               [&](const auto& each) { return each == &monAI; });
}
