#include "features/housing/placement/GamePetShower.h"

#include "engine/Layers.h"
#include "engine/Template.h"
#include "engine/models/Animation.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/model/components/ModelPrefabConfig.h"
#include "game/pets/PetAnimation.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/EffectNames.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "ground/data/tables/pets/PetGameData.h"

COMPONENT(GamePetShower);

using Group = AssetBundleGroupName;

Ref<SceneObject> GamePetShower::CreatePetModel(const PetGameData& pet) {
    const auto bundles = BundlePatchManager::Instance();
    if (pet.m_MobData)
        if (const auto own = bundles->ResourcesLoad<SceneObject>(Group::PublicPet, std::to_string(pet.m_MobData->No))) {
            const auto model = Instantiate(own);
            model->SetLocalScale(Vector3{1, 1, 1} * pet.m_fPetScale);
            return model;
        }
    return bundles->ResourcesLoadAndInstantiate<SceneObject>(Group::PublicMonster,
                                                             Constants::DEFAULT_MONSTER_PREFAB_PATH);
}

void GamePetShower::Init(const PetGameData& pet) {
    petInstance = SceneObject::Create(pet.m_strName, &Object());
    const auto model = CreatePetModel(pet);
    model->SetParent(petInstance, false);
    model->SetLocalPosition({});
    if (const auto box = model->GetInChildren<BoxCollider>(true)) box->SetEnabled(false);
    const auto config = model->GetInChildren<ModelPrefabConfig>(true);
    petAnimation = petInstance->Add<PetAnimation>();
    petAnimation->Init(model->GetInChildren<Animation>(true), config ? config->animationClips : PetAnimation::Clips());
    movingProcess.emplace(petInstance, model, petAnimation);

    ListenToTouches(*petInstance, {0, 0.56f, -20}, {0.96f, 1.12f, 0.1f});
    handleObject = SceneObject::Create("Handle", petInstance);
    handleObject->SetLocalPosition({0, 0.24f, 0.4f});
    const auto handle = handleObject->Add<Kit2dSprite>();
    handle->SetSprite(
        BundlePatchManager::Instance()->TryLoadResources<SpriteCollection>(Group::PublicUIResourcest, "A_Housing_UI"),
        "housing_window_13");
    handle->SetScale({0.2f, 0.2f, 1});
    handleObject->SetActive(false);
    petInstance->SetLayerOfTree(Layers::ByName("3DObjects"));
}

// Walking.

void GamePetShower::StartMoving(const CellSet& free, bool syncMoving) {
    isMovingEnabled = true;
    const XY placed = fObject->Cell();
    int row = placed.y + 1;
    while (row < CellSet::Height && !free.Has({placed.x, row})) row++;
    int minX = placed.x, maxX = placed.x;
    if (row == CellSet::Height) row = 22; // no free row: the pet stands on the row of MidFloor
    else {
        while (free.Has({minX - 1, row})) minX--;
        while (free.Has({maxX + 1, row})) maxX++;
    }
    const int yOffset = row - placed.y - 1;
    const bool walks = movingProcess->isMoving;
    if (walks && movingProcess->minX == minX && movingProcess->maxX == maxX) return;
    if (syncMoving && !walks) movingProcess->StartSyncMoving(placed.x, minX, maxX, yOffset);
    else movingProcess->StartMoving(placed.x, minX, maxX, yOffset);
}

void GamePetShower::StopMoving() {
    isMovingEnabled = false;
    movingProcess->StopMoving();
}

void GamePetShower::PauseMoving() {
    isMovingEnabled = false;
    petAnimation->PlayIdleAnimation(1);
}

void GamePetShower::ContinueMoving() {
    isMovingEnabled = true;
    petAnimation->PlayRunAnimation();
}

void GamePetShower::StartIdle2Animation() { petAnimation->PlayWaitIdleAnimation(1); }

void GamePetShower::OnFixedStep() {
    if (isMovingEnabled) movingProcess->UpdateProcess();
    IFurnitureShower::OnFixedStep();
}

// Effects.

static Ref<SceneObject> Put(const char* effect, SceneObject& parent, Vector3 at) {
    const auto made =
        BundlePatchManager::Instance()->ResourcesLoadAndInstantiate<SceneObject>(Group::PublicEffect, effect);
    if (!made) return nullptr;
    made->SetParent(&parent, false);
    made->SetLocalPosition(at);
    made->SetLayerOfTree(Layers::ByName("3DObjects"));
    return made;
}

void GamePetShower::OnFurniturePlacingStateChanged() {
    if (!fObject->physicsComp->IsPlaced()) return;
    if (placingEffect.empty())
        for (const float x : {0.f, 0.32f})
            if (const auto puff = Put("FX_013_pet_disappear", Object(), {x, -0.32f, 0})) {
                if (x == 0) puff->SetLocalRotation(Quaternion::Euler(0, 180, 0));
                for (const auto& particles : puff->GetAllInChildren<ParticleSystem>(true))
                    placingEffect.push_back(particles);
            }
    for (const auto& particles : placingEffect) particles->Play();
}

void GamePetShower::ShowLevelUpEffect(bool isMaxLevel) {
    Ref<SceneObject>& effect = levelUpEffects[isMaxLevel ? 0 : 1];
    if (!effect) effect = Put(isMaxLevel ? "FX_012_Pet_leve_max" : "FX_012_Pet_leve_up", *petInstance, {});
    if (!effect) return;
    effect->SetActive(false); // restarts the effect
    effect->SetActive(true);
}

void GamePetShower::AttachEffect(const char* name) {
    StartDisappear();
    AddEffect(name, *petInstance, {0, 0, -2});
}
