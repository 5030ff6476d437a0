#include "game/character/player/PlayerCharacterInit.h"

#include "engine/Fields.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/combat/buffs/PlayerBuff.h"
#include "game/character/effects/PlayerEffect.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/model/components/ChangeFace.h"
#include "game/character/model/components/CharacterShadow.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PetsPace.h"
#include "game/character/player/PlayerFever.h"
#include "game/character/player/PlayerHPPotion.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/PlayerSound.h"
#include "game/character/player/controls/UnitInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/MultiPlayerMovement.h"
#include "game/character/player/movement/PlayerMovementSetting.h"
#include "game/character/player/movement/PlayerMulti.h"
#include "game/effects/EffectManager.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/Debugs.h"
#include "ground/core/edition/Project.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "user/account/CostumeBookService.h"

COMPONENT(PlayerCharacterInit);

void PlayerCharacterInit::NameFields(Fields& f) {
    f("faction", characterState->faction);
    f("playerMovement", playerMovement);
    f("playerAttack", playerAttack);
    f("playerFace", playerFace);
    f("playerAnimation", playerAnimation);
    f("playerEffect", playerEffect);
    f("playerHealth", playerHealth);
    f("multiManager", multiManager);
    f("playerFever", playerFever);
    f("playerBuff", playerBuff);
    f("playerSound", playerSound);
    f("playerSocialMotion", playerSocialMotion);
    f("charUIManager", charUIManager);
    f("modelRoot", modelRoot);
    f("uiRoot", uiRoot);
    f.Optional("playerInput", playerInput);
    f.Optional("hpPotion", hpPotion);
    f.Optional("playerAI", playerAI);
    f.Optional("multiPlayerMovement", multiPlayerMovement);
}

void PlayerCharacterInit::OnWake() {
    const Ref<PlayerCharacterInit> root = this;
    if (IsPlayer()) {
        playerInput->SetupEvents(root);
        hpPotion->SetupEvents(root);
        playerAI->SetupEvents(root);
    }
    playerMovement->Init(root);
    playerHealth->SetupEvents(root);
    playerAttack->SetupEvents(root);
    playerFace->SetupEvents(root);
    playerAnimation->SetupEvents(root);
    playerEffect->SetupEvents(root);
    multiManager->SetupEvents(root);
    playerFever->SetupEvents(root);
    playerBuff->SetupEvents(root);
    playerSound->SetupEvents(root);
    playerSocialMotion->SetupEvents(root);
}

void PlayerCharacterInit::Init(std::shared_ptr<UserCharacterData> ucd, bool asyncOperation) {
    if (userCharacterData) RemoveUserCharacterDataEvents();
    userCharacterData = std::move(ucd);
    if (!userCharacterData) return Debugs::LogError("Cannot find player character data");
    characterState->characterID = userCharacterData->CID;
    Object().name = characterState->name = userCharacterData->Name();
    AddUserCharacterDataEvents();
    CreateCharacter(asyncOperation);
    playerHealth->SetData();
    playerBuff->SetData();
    playerSound->SetData();
    SetManualForwardSpeed(true);
}

Ref<SceneObject> PlayerCharacterInit::CurrentModel() const {
    return charAssemblyData ? charAssemblyData->characterModel : nullptr;
}

bool PlayerCharacterInit::IsProposable() const { return !playerAnimation->isPlayingMotion && characterState->IsIdle(); }

void PlayerCharacterInit::SetCharActive(bool isActiveVisible) {
    const auto model = CurrentModel();
    if (!model || model->ActiveSelf() == isActiveVisible) return;
    for (const auto& each : {model, shadowGO, fieldPlayerUIGO})
        if (each) each->SetActive(isActiveVisible);
}

void PlayerCharacterInit::HandleOnStartGame() { charUIManager->HandleOnStartGame(); }
void PlayerCharacterInit::RefreshState() { playerEffect->RefreshState(); }

// Building the model.

void PlayerCharacterInit::CreateCharacter(bool asyncOperation) {
    if (!userCharacterData) return Debugs::LogError("Cannot find player character data");
    DestroyNow(CurrentModel());
    if (!fieldPlayerUIGO) fieldPlayerUIGO = charUIManager->Init(this);
    playerEffect->CreateSocialEmoticonEffect();

    const auto generator = CharacterGenerator::Instance();
    if (IsPlayer() || !asyncOperation)
        return CharacterCallBack(generator->CreateCharacter(*userCharacterData, modelRoot, {}));
    fixedUpdates.clear();
    updates.clear();
    generator->CreateCharacterAsync(userCharacterData, modelRoot, {},
                                    Bound(this, [this](const auto& built) { CharacterCallBack(built); }));
}

void PlayerCharacterInit::CharacterCallBack(std::shared_ptr<CharacterAssemblyData> cad) {
    if (!cad) return; // the generator has logged what is missing
    charAssemblyData = cad;
    cad->characterModel->SetLocalRotation({});
    playerFace->SetResources();
    playerAnimation->Init(cad->characterAnimation);
    playerEffect->SetResources();
    if (IsPlayer()) hpPotion->SetData();
    InitAnimationEventListners();
    if (!std::exchange(isInitialized, true)) CreateCompanions();

    playerHealth->matList = cad->characterMaterials;
    for (const auto& ofWeapon : cad->weaponMaterials) std::erase(playerHealth->matList, ofWeapon);

    SetPlayerAttack();
    SetAnimations();
    playerMovement->AutoSetState();
    CustomUtils::SetLayerRecursively("3DObjects", &Object());
    CustomUtils::SetLayerRecursively("NOT_IN_CLOSE_UPS", fieldPlayerUIGO); // close-ups in windows have their own UI
    if (IsPlayer()) SetupCamera();
    RefreshState();
    OnResumeCharacter();
    m_bAlreadyCharacterCallBackCalled = true;
    BuildUpdateLists();
}

void PlayerCharacterInit::InitAnimationEventListners() {
    const Ref<AnimationHit> target = charAssemblyData->characterAnimationEvent;
    playerHealth->InitAnimationEventListners(target);
    playerFace->InitAnimationEventListners(target);
    playerAnimation->InitAnimationEventListners(target);
    playerAttack->InitAttackEventHandle();
    playerEffect->InitAnimationEventListners(target);
}

// Creates objects that belong to the character, and are kept when the model changes.
void PlayerCharacterInit::CreateCompanions() {
    playerEffect->InitOnce();
    fieldPlayerUIGO = charUIManager->Init(this);
    const auto shadow =
        BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicCommon, "ShadowPrefab");
    if (const auto copy = CustomUtils::CreateChildObject(shadow, uiRoot))
        shadowGO = copy->Get<CharacterShadow>()->InitPlayer(this);
    if (Project::currentType() != ProjectType::Castor_Global) CreateCostumeEffect();
}

void PlayerCharacterInit::CreateCostumeEffect() {
    Destroy(std::exchange(costumeEffect, nullptr));
    const int type = CostumeBookService::GetApplicatedEffectType(userCharacterData->CostumeRank);
    if (type < 1 || type > 5) return;
    const std::string name = "FX_Character_Ranking_Reward_" + std::to_string(type);
    costumeEffect = EffectManager::Instance()->CreateUIEffect(name, uiRoot, false);
}

// Updating the components.

void PlayerCharacterInit::BuildUpdateLists() {
    fixedUpdates.clear();
    updates.clear();
    if (IsPlayer()) {
        fixedUpdates.push_back(playerAI);
        updates.push_back(playerAI);
    }
    if (playerMovement->CanUpdate()) {
        fixedUpdates.push_back(playerMovement);
        updates.push_back(playerMovement);
    }
    if (playerFace->CanUpdate()) fixedUpdates.push_back(playerFace);
    if (playerEffect->CanUpdate()) fixedUpdates.push_back(playerEffect);
}

// Uses an index, as a step may rebuild the model and with it these lists.
void PlayerCharacterInit::OnFixedStep() {
    for (size_t i = 0; i < fixedUpdates.size(); i++) fixedUpdates[i]->OnFixedUpdate();
}

void PlayerCharacterInit::OnFrame() {
    for (size_t i = 0; i < updates.size(); i++) updates[i]->OnUpdate();
}

// Speeds.

static PlayerMovementSetting::SpeedSetting Speeds() {
    const auto setting = CustomConfig::PlayerMovementSetting();
    return setting ? setting->Speed() : PlayerMovementSetting::SpeedSetting{};
}

void PlayerCharacterInit::SetMoveForwardSpeed(float baseForwardSpeed, bool withPets) {
    playerMovement->movementValues.baseForwardSpeed = baseForwardSpeed;
    if (withPets) SetForwardSpeedOfPets(baseForwardSpeed, IsPlayer(), characterState->characterID);
}

void PlayerCharacterInit::SetAnimationSpeed(float aniSpeed, bool withPets) {
    playerAnimation->SetMovementSpeed(aniSpeed);
    if (withPets) SetAnimationSpeedOfPets(aniSpeed, IsPlayer(), characterState->characterID);
}

void PlayerCharacterInit::SetForwardSpeed(float speed, bool withPets) {
    constexpr float speedOfClips = 3;
    SetMoveForwardSpeed(speed, withPets);
    SetAnimationSpeed(speed / speedOfClips, withPets);
}

void PlayerCharacterInit::SetManualForwardSpeed(bool withPets) {
    SetForwardSpeed(Speeds().ManualForwardSpeed, withPets);
}

void PlayerCharacterInit::SetAutoForwardSpeed(bool withPets) { SetForwardSpeed(Speeds().AutoForwardSpeed, withPets); }

void PlayerCharacterInit::SetCurrentForwardSpeed(bool withPets) {
    isAutoPlaying ? SetAutoForwardSpeed(withPets) : SetManualForwardSpeed(withPets);
}

// The camera.

void PlayerCharacterInit::SetupCamera() {
    cameraFollowTransOnFight = CustomUtils::FindChildByName(CurrentModel(), "Bip001 R UpperArm");
    stageMapCamera = StageMapCamera::Main();
    ReCalculateCam();
    for (Signal<>* event : {&playerHealth->OnEnterBattle, &playerHealth->OnExitBattle, &playerHealth->OnDeath}) {
        event->Remove(this, &PlayerCharacterInit::ReCalculateCam);
        event->Add(this, &PlayerCharacterInit::ReCalculateCam);
    }
}

bool PlayerCharacterInit::ShakesCamera() const {
    return UserGameSettings::nAllowAttackShake() > 0 && characterState->isBattleMode && cameraFollowTransOnFight;
}

float PlayerCharacterInit::curCameraOffsetY() const { return ShakesCamera() ? 0.3f : 1; }

std::optional<float> CameraHeightOverHero() {
    const auto characters = CharacterManager::Instance(); // null during shutdown
    const auto own = characters ? characters->PlayerCharacter() : nullptr;
    return own ? std::optional(own->curCameraOffsetY()) : std::nullopt;
}

Ref<SceneObject> PlayerCharacterInit::cameraFollowTrans() {
    if (stageMapCamera) {
        const Vector3 offset = stageMapCamera->FollowOffset();
        stageMapCamera->SetFollowOffset({offset.x, curCameraOffsetY(), offset.z});
    }
    return ShakesCamera() ? cameraFollowTransOnFight : Ref<SceneObject>(&Object());
}

void PlayerCharacterInit::ReCalculateCam() {
    if (stageMapCamera) stageMapCamera->SetFollowCharacter(cameraFollowTrans());
}
