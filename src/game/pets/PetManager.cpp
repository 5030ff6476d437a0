#include "game/pets/PetManager.h"

#include "game/character/model/animation/AnimationHit.h"
#include "game/character/model/components/ModelPrefabConfig.h"
#include "game/character/player/PetsPace.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/effects/EffectManager.h"
#include "game/pets/InitPet.h"
#include "game/pets/PetAnimation.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/Templates.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

static void Remove(PetManager::Pets& pets) {
    for (const auto& pet : std::exchange(pets, {}))
        if (pet) DestroyNow(&pet->Object());
}

void PetManager::OnWake() {
    CharacterManager::Instance()->OnRemoveCharEvent.Add(this, &PetManager::RemovePetGameObject);
}

void PetManager::OnStart() { GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, &PetManager::TogglePets); }

// Creating pets.

PetAssemblyData PetAssemblyData::Build(Ref<SceneObject> modelTemplate) {
    const auto model = Instantiate(modelTemplate);
    if (!model) return {};
    CustomUtils::SetLayerRecursively("3DObjects", model);
    const auto config = model->Get<ModelPrefabConfig>();
    if (!config) Debugs::LogErrorFormat("펫({0}) prefabConfig 설정이 되어 있지 않습니다!!!", model->name);
    return {model, model->Get<Animation>(), model->Add<AnimationHit>(), config};
}

Ref<InitPet> PetManager::Make(int position, const Ref<PlayerCharacterInit>& owner, const PetGameData& row) {
    const auto object = Instantiate(Constants::GetPetPrefab());
    object->KeepAcrossScenes(); // the owner's object is also kept
    CustomUtils::SetLayerRecursively("3DObjects", object);
    const auto pet = object->Get<InitPet>();
    pet->Init(position, owner, row);
    pet->SetForwardSpeed(owner->playerMovement->movementValues.baseForwardSpeed);
    return pet;
}

void PetManager::LoadModel(const Ref<InitPet>& pet) {
    if (const GlobalMobData* model = pet->petBookData->m_MobData)
        pet->ModelLoadCallback(PetAssemblyData::Build(BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(
            AssetBundleGroupName::PublicPet, std::to_string(model->No))));
}

void PetManager::Init(const Ref<PlayerCharacterInit>& player) {
    ClearPets();
    if (!player) return;
    int position = 1;
    for (const auto& equipped : AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList())
        if (const PetGameData* row = equipped ? equipped->m_PetData() : nullptr)
            LoadModel(petList.emplace_back(Make(position++, player, *row)));
    player->SetManualForwardSpeed(true);
}

void PetManager::ChangeEquipPet() {
    const auto own = OwnCharacter();
    Init(own);
    if (own) own->ChangePet();
    OnChangeEquipPet();
}

static const bool followsTheAccount =
    AccountPetInfo::OnChangeEquipped.Add([] { PetManager::Instance()->ChangeEquipPet(); });

void PetManager::ClearPets() { Remove(petList); }

const PetManager::Pets& PetManager::PetsOf(int cid) const {
    static const Pets none;
    const auto found = playerPetsTranDic.find(cid);
    return found == playerPetsTranDic.end() ? none : found->second;
}

bool PetManager::showPet() {
    const GameScene* scene = CurScene();
    return !scene || scene->ShowPet;
}

void PetManager::AddPlayerMultiPet(const std::shared_ptr<UserCharacterData>& owner, bool async) {
    if (!owner || !showPet()) return;
    RemovePetGameObject(owner->CID);
    const auto root = CharacterManager::Instance()->GetPlayerCharacterInit(owner->CID);
    if (!root) return;
    if (async) {
        petBuildDictionary[owner->CID] = MakeLater(owner);
        StartRoutine(petBuildDictionary[owner->CID]);
        return;
    }
    int position = 1;
    for (const auto& shown : owner->UserPetList)
        if (const PetGameData* row = shown->m_PetData())
            LoadModel(playerPetsTranDic[owner->CID].emplace_back(Make(position++, root, *row)));
}

// Creates the owner's pets in the next frame, when the owner is at the right place.
Routine PetManager::MakeLater(std::shared_ptr<UserCharacterData> owner) {
    co_yield nullptr;
    petBuildDictionary.erase(owner->CID);
    const auto root = CharacterManager::Instance()->GetPlayerCharacterInit(owner->CID);
    if (!root) co_return;
    for (const auto& shown : owner->UserPetList) {
        const PetGameData* row = shown->m_PetData();
        if (!row) continue;
        const Ref<InitPet> pet = Make(shown->m_nEquipIndex, root, *row);
        playerPetsTranDic[owner->CID].push_back(pet);
        if (!row->m_MobData) continue;
        const LoadRequest request = BundlePatchManager::Instance()->ResourcesLoadAsyncReq<SceneObject>(
            AssetBundleGroupName::PublicPet, std::to_string(row->m_MobData->No));
        if (request)
            request.Then(pet.Get(), [pet](const LoadRequest& done) {
                pet->ModelLoadCallback(PetAssemblyData::Build(done.Asset<SceneObject>()));
            });
    }
}

void PetManager::RemovePetGameObject(int cid) {
    if (const auto build = petBuildDictionary.extract(cid)) StopRoutine(build.mapped());
    if (auto pets = playerPetsTranDic.extract(cid)) Remove(pets.mapped());
}

// All pets.

void PetManager::SetPetState(bool shown) {
    const auto player = OwnCharacter();
    if (!player) return;
    if (petList.empty()) Init(player);
    const auto set = [shown](const Pets& pets) {
        for (const auto& pet : pets) {
            if (!pet) continue;
            pet->Object().SetActive(shown);
            if (shown) pet->ResetMovement();
        }
    };
    set(petList);
    for (const auto& [cid, pets] : playerPetsTranDic)
        if (cid != player->characterState->characterID) set(pets);
}

void PetManager::SetForwardSpeed(float speed, bool isPlayer, int cid) {
    for (const auto& pet : Of(isPlayer, cid)) pet->SetForwardSpeed(speed);
}
void PetManager::SetAnimationSpeed(float speed, bool isPlayer, int cid) {
    for (const auto& pet : Of(isPlayer, cid)) pet->petAnimation->SetMovementSpeed(speed);
}

void SetForwardSpeedOfPets(float speed, bool isPlayer, int cid) {
    PetManager::Instance()->SetForwardSpeed(speed, isPlayer, cid);
}
void SetAnimationSpeedOfPets(float speed, bool isPlayer, int cid) {
    PetManager::Instance()->SetAnimationSpeed(speed, isPlayer, cid);
}

void PetManager::LevelUp(int position, int petId, int newLevel) {
    const PetGameData* row = PetDataManager::Instance()->GetPetDataByID(petId);
    if (row && position >= 1 && position <= std::ssize(petList))
        EffectManager::Instance()->PetLevelUpEffect(&petList[position - 1]->Object(), newLevel >= row->m_nMaxLevel);
}

void PetManager::InitAllPetEffectByGroupId(int effectGroup) {
    for (const auto& pet : petList) {
        pet->RemoveEffectList();
        pet->ChangeEffectList(effectGroup);
    }
}
void PetManager::InitAllPetEffectByGroupId(int effectGroup, eEffectGroupCreateType create,
                                           eEffectGroupPositionType position, eEffectGroupRotateType rotation) {
    for (const auto& pet : petList) {
        pet->RemoveEffectList();
        pet->ChangeEffectList(effectGroup, create, position, rotation);
    }
}
