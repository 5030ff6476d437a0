// The prologue's fight, which the client calculates itself.
#include "engine/Numbers.h"
#include "game/character/combat/CommonUtilCombat.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/director/BattleDisplay.h"
#include "game/effects/EffectManager.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterSound.h"
#include "game/tutorial/GameScene_Tutorial.h"
#include "ground/core/Debugs.h"
#include "ground/data/db/OrvaneDataManager.h"
#include "ground/data/tables/dungeons/InfiniteSpawnData.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

static constexpr int PetOfNoRow = 5, FullSkillExp = 32767, LessonCooldown = 3;

void GameScene_Tutorial::MonsterSpawn() {
    std::vector<const InfiniteSpawnData*> spawns;
    for (const auto& row : InfiniteTowerDataManager::Instance()->GetSpawnDataList(InfinitTowerMonsterFloorSeq))
        spawns.push_back(&row);
    const MAPDATA* map = MapDataManager::Instance()->GetMAPDataByMapIndex(TutorialSceneMapIndex);
    const MOBARRANGE* area = nullptr;
    for (const MOBARRANGE& row : MobArrangeManager::Instance()->GetDataList_MOBARRANGE(TutorialSceneMapIndex))
        if (row.No == MobArrange) area = &row;
    const float x = cMap::MapToWorldCoord(monsterSpawnPosition.GetVec2(), 0).x;
    for (int i = 0; const InfiniteSpawnData* each : spawns)
        FieldGuidance::Instance()->AddTutorialMonster(each->inifinity_id * 1000 + ++i, x);

    const auto display = BattleDisplay::Instance();
    display->bd_Shake.Play(BattleDisplay::eShakeType::NONE, BattleDisplay::AnimCurveType::EXPONENTIAL, {1, 1}, {}, 1,
                           4);
    display->bd_OnScreenAlert.Play(BattleDisplay::eScreenAlertType::WARNING);
    const auto spawner = MonsterSpawnManager::Instance();
    if (map) spawner->StartSpawn(*map, spawns, area, SpawnType::TUTORIAL, 0);
    const auto made = spawner->GetMonsterAIList();
    if (made.empty()) return Debugs::LogError("the prologue has no monster");
    monAI = made[0];
    monAI->monsterDatas.SetAIData(*monAI);
    monAI->monsterSound->Init(*monAI);
    monAI->SetAiStateType(eAiStateType::CHASE);
    monAI->playerDis.updateInfo(monAI->Object().Position().XY(),
                                CharacterManager::Instance()->PlayerCharacterTrans()->Position().XY());
    monAI->SetInput(HORIZONTALINPUT::LEFT, VERTICALINPUT::DOWN, 0, 1);
}

bool GameScene_Tutorial::MonsterDoDamage(int monID, int, int skillID) {
    const auto me = OwnCharacter();
    if (!me) return true;
    PlayerHealth& health = *me->playerHealth;
    const auto share = [&](float part) { return ToInt(static_cast<float>(health.MaxHP()) * part); };
    const int damage = Random::Range(share(0.3f), share(0.5f));
    const AttackerPacketData attacker{monID, 0, skillID, skillID != 0, 1, Faction::Monster, WeaponType::None};
    const VictimPacketData victim(me->userCharacterData->CID, damage, Faction::Player, eDamageCondition::None);

    const Ref<SceneObject> place = &me->Object();
    const Vector3 start = CommonUtil::GetDmgTxtStartPos(place, health.HitArea().height + 0.5f);
    EffectManager::Instance()->CreateDmgTxt(CommonUtil::GetDmgTxtType(Faction::Player, damage, false, false),
                                            Faction::Monster, Faction::Player, place, start, damage,
                                            EffectManager::m_fDefaultFontSize);
    health.Hit(attacker, victim);
    health.SetHP_Max();
    return true;
}

// The hero's pets in the prologue.

int GameScene_Tutorial::GetPlayerPet(int index) const {
    auto row = std::ranges::find(PlayerPet, FindOwnData()->Job(), &playerPet::PlayerJob);
    if (row == PlayerPet.end()) row = std::ranges::find(PlayerPet, JobBaseType::ALL, &playerPet::PlayerJob);
    if (row == PlayerPet.end()) return PetOfNoRow;
    return index == 1 ? row->PetID1 : index == 2 ? row->PetID2 : row->PetID3;
}

void GameScene_Tutorial::AddSkill(uint8_t position, int petId) {
    const int cid = FindOwnData()->CID;
    const auto pet = std::make_shared<UserPetData>(cid, petId, -position);
    pet->Equip(position, cid);
    if (const PetGameData* kind = pet->m_PetData()) pet->m_nSkillId = static_cast<int16_t>(kind->m_nSkill_Id);
    pet->m_nExp_Skill = FullSkillExp;
    lessonPets.push_back(pet);
    AccountDataManager::Instance()->AccountPet().AddUserEquipPetData(pet);
    OwnCharacter()->SetPetSkillAttack();
}

void GameScene_Tutorial::ResetTutoSkillBuffSet() const {
    for (const auto& skill : OwnCharacter()->petSkills)
        if (skill) {
            skill->cooldownTime = LessonCooldown;
            skill->skillCost = 0;
        }
}

void GameScene_Tutorial::ResetPlayerPetData() {
    const auto account = AccountDataManager::Instance();
    if (!account || lessonPets.empty()) return;
    auto& worn = account->AccountPet().UserEquipPetList[lessonPets[0]->m_nEquipCid];
    std::erase_if(worn, [this](const auto& pet) { return std::ranges::count(lessonPets, pet) != 0; });
    lessonPets.clear();
}
