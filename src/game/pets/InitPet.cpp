#include "game/pets/InitPet.h"

#include "engine/BoxCollider.h"
#include "engine/Fields.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/model/components/ModelPrefabConfig.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/effects/EffectManager.h"
#include "game/effects/EffectPlayer.h"
#include "game/hub/Channel.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/pets/PetAI.h"
#include "game/pets/PetAnimation.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"

COMPONENT(InitPet);

void InitPet::NameFields(Fields& f) {
    f("petMovement", petMovement);
    f("petAI", petAI);
    f("petHealth", petHealth);
    f("petAnimation", petAnimation);
    f("modelRoot", modelRoot);
    f("UIRoot", UIRoot);
    f("m_trSFXRoot", m_trSFXRoot);
    f.Optional("petEffect", petEffect);
    f("zPos", zPos);
    f("zOffset", zOffset);
}

void InitPet::OnWake() {
    petAI->SetupPetEvents(*this);
    petMovement->SetStateContainer(characterState);
    petHealth->Init(characterState);
    petAnimation->AddMovementEvents(this);
    petAI->onPetActivationChange.Add(this, [this](bool shown) { m_trSFXRoot->SetActive(shown); });
}

void InitPet::Init(int position, const Ref<PlayerCharacterInit>& owner, const PetGameData& row) {
    DestroyNow(std::exchange(pet, {}).petModel);
    petBookData = &row;
    parentPlayer = owner;
    petPosition = position;
    if (owner) {
        const Vector3 at = owner->Object().Position();
        Object().SetPosition({at.x, at.y, zPos + static_cast<float>(position) * zOffset});
    }
    if (!OwnChannel().IsMoving()) ResetMovement();
    petAI->Init(position, owner, row);
    AddPlayerEvents();
}

void InitPet::ResetMovement() {
    if (parentPlayer) petMovement->Init(parentPlayer->Object().Position());
}

void InitPet::AddPlayerEvents() {
    if (!parentPlayer) return;
    PlayerBaseAttack& attack = *parentPlayer->playerAttack;
    PlayerHealth& health = *parentPlayer->playerHealth;
    attack.OnPlayerAttackStart.RemoveOwner(this); // removes the handlers of an earlier call of Init
    health.OnEnterBattle.RemoveOwner(this);
    health.OnExitBattle.RemoveOwner(this);
    attack.OnPlayerAttackStart.Add(this, [this](const std::shared_ptr<PlayerAttackData>& data) {
        if (Answers(petPosition, *data)) OnPlayerAttackStart();
    });
    health.OnEnterBattle.Add(this, [this] { OnPlayerEnterBattle(); });
    health.OnExitBattle.Add(this, [this] { OnPlayerExitBattle(); });
}

bool InitPet::Answers(int position, const PlayerAttackData& attack) {
    const PlayerAttackGroup& group = *attack.attackGroup;
    return group.protocolType == eAttackProtocolType::PETSKILL && group.index + 1 == position;
}

void InitPet::ModelLoadCallback(const PetAssemblyData& model) {
    pet = model;
    if (!pet.petModel) return;
    const float scale = petBookData->m_fPetScale;
    CustomUtils::SetChildTransform(pet.petModel, modelRoot, Vector3{}, {}, {scale, scale, scale});
    InitEffectList(*petBookData);
    const auto config = pet.prefabConfig;
    petAnimation->Init(pet.petAnimation, config ? config->animationClips : PetAnimation::Clips{});
    for (const auto& box : config ? config->boxColliders : Object().GetAllInChildren<BoxCollider>(true))
        box->SetEnabled(false);
}

void InitPet::OnFixedStep() {
    petAI->OnFixedUpdate();
    petMovement->OnFixedUpdate();
}

void InitPet::OnFrame() { petMovement->OnUpdate(); }

// Effects.

static std::vector<EffectGroupData> RowsOf(int group) {
    const auto rows = EffectGroupDataManager::Instance()->GetEffectGroupList(group);
    return {rows.begin(), rows.end()};
}

Ref<SceneObject> InitPet::GetEffectRoot(eEffectGroupPositionType type) const {
    const auto found = m_EffectTransDic.find(type);
    return found == m_EffectTransDic.end() ? nullptr : found->second;
}

void InitPet::InitEffectList(const PetGameData& row) {
    m_EffectTransDic = EffectGroupDataManager::GetEffectTransDic(modelRoot);
    PlayEffects(RowsOf(row.m_nEffectGroupId));
}

void InitPet::ChangeEffectList(int effectGroup) {
    if (petBookData) PlayEffects(RowsOf(effectGroup));
}

void InitPet::ChangeEffectList(int effectGroup, eEffectGroupCreateType create, eEffectGroupPositionType position,
                               eEffectGroupRotateType rotation) {
    auto rows = RowsOf(effectGroup);
    if (!rows.empty()) {
        rows[0].create_type = static_cast<int>(create);
        rows[0].position_type = static_cast<int>(position);
        rows[0].rotate_type = static_cast<int>(rotation);
    }
    if (petBookData) PlayEffects(rows);
}

Ref<SceneObject> InitPet::GetSkillEffectParentTrans(const EffectGroupData& row) const {
    if (row.eCreate_type() == eEffectGroupCreateType::WORLD) return EffectManager::Instance()->worldEffectRoot;
    if (row.eCreate_type() != eEffectGroupCreateType::BIND_TO_CHAR) return nullptr;
    if (row.eRotate_type() == eEffectGroupRotateType::Changeable) return GetEffectRoot(row.ePosition_type());
    return row.eRotate_type() == eEffectGroupRotateType::Unchangeable ? m_trSFXRoot : nullptr;
}

void InitPet::PlayEffects(const std::vector<EffectGroupData>& rows) {
    const HORIZONTALINPUT facing{parentPlayer ? parentPlayer->characterState->facingDirection : 1};
    for (const EffectGroupData& row : rows) {
        Ref<EffectPlayer>& effect = m_EffectList.emplace_back();
        const auto parent = GetSkillEffectParentTrans(row);
        if (!parent) continue;
        Vector3 place, turn;
        EffectGroupDataManager::GetTransformData(row, Object().Position(), parent->Position(), {}, facing, place, turn,
                                                 false);
        effect = EffectPlayer::CreateEffectPlayer(row.resource_name, parent);
        effect->Object().SetLocalPosition(place);
        effect->Object().SetLocalRotation(Quaternion::Euler(0, -90, 0));
        effect->Play();
    }
}

void InitPet::RemoveEffectList() {
    for (const auto& effect : m_EffectList)
        if (effect) Destroy(&effect->Object());
    m_EffectList.clear();
}
