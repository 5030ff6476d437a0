/*
 * Turns the events of one player character into effects and into changes of its model's
 * visibility. SetupEvents comes first, as it sets playerInit and playerGroupEffect, on which
 * nearly everything else relies; SetResources then fetches the model's data into `cad`. Attack
 * events choose the effects and remember the attack, and later events from the animation and the
 * hit check show them. Attacks, climbing and animation events all switch the same weapon objects,
 * and UpdateWeapons carries out the gradual change.
 */
#include "game/character/effects/PlayerEffect.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Lerp.h"
#include "game/character/combat/attacks/AChargeSkillProcess.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/effects/PlayerGroupEffect.h"
#include "game/character/model/CharacterAssemblyData.h"
#include "game/character/model/animation/AnimationHit.h"
#include "game/character/motion/SocialMotionPlayData.h"
#include "game/character/motion/SocialMotionSlot.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/effects/EffectManager.h"
#include "game/effects/EffectPlayer.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/net/wire/MovementPacket.h"

COMPONENT(PlayerEffect);

static constexpr float changeWeaponDuration = 0.2f;
static constexpr const char* AddedLight = "_Flash"; // a color of the model's materials
static constexpr Color Black{0, 0, 0, 1}, White{1, 1, 1, 1};

PlayerEffect::PlayerEffect() = default;
PlayerEffect::~PlayerEffect() = default;

void PlayerEffect::NameFields(Fields& f) {
    f("primaryWeaponTrail", primaryWeaponTrail);
    f("secondaryWeaponTrail", secondaryWeaponTrail);
}

void PlayerEffect::OnDestroy() {
    // Still null if the object is destroyed before SetupEvents has run.
    if (playerGroupEffect) playerGroupEffect->Clear();
    // The dust of jumps belongs to the world, not to the character, so it must be destroyed here.
    Destroy(firstJumpEffect.obj);
    Destroy(secondJumpEffect.obj);
    for (const auto& each : m_EffectList)
        if (each) each->StopEffect(true);
}

// Initialisation.

void PlayerEffect::SetupEvents(const Ref<PlayerCharacterInit>& root) {
    playerInit = root;
    playerGroupEffect = std::make_unique<PlayerGroupEffect>(root);
    PlayerBaseAttack& attack = *root->playerAttack;
    // The start and each continuation share one handler, so every stage of a combo selects its own
    // effects.
    attack.OnPlayerAttackStart.Add(this, &PlayerEffect::OnAttackStart);
    attack.OnPlayerAttackContinue.Add(this, &PlayerEffect::OnAttackStart);
    attack.OnPlayerAttackEnd.Add(this, &PlayerEffect::OnAttackEnd);
    attack.OnCancelAttack.Add(this, &PlayerEffect::OnPlayerCancelAttack);
    attack.OnStartCharge.Add(this, &PlayerEffect::OnPlayerChargeStart);
    attack.OnStopCharge.Add(this, [this](const auto&) { playerGroupEffect->StopEffect(false); });
    attack.OnChangeChargeTier.Add(this, &PlayerEffect::OnPlayerChargeTierChange);
    attack.OnAttackCheckHit.Add(this, &PlayerEffect::OnCheckHit);
    root->playerMovement->OnChangeState.Add(this, &PlayerEffect::OnChageState);
    root->playerSocialMotion->m_OnShowSocialMotionEffect.Add(this, &PlayerEffect::OnShowSocialMotionEffect);
    root->playerSocialMotion->m_OnHideSocialMotionEffect.Add(this, &PlayerEffect::OnHideSocialMotionEffect);
    root->playerHealth->OnDeath.Add(this, &PlayerEffect::OnDeath);
    root->playerHealth->OnRevival.Add(this, &PlayerEffect::OnRevival);
}

void PlayerEffect::SetResources() {
    // Fetched at each call, so that the handlers below work on the current model.
    cad = playerInit->charAssemblyData;
    playerGroupEffect->SetValues();
    // The effect hangs on the model's root bone and is destroyed with it. The reference is empty
    // then, and the next call creates a new effect.
    if (characterToggleEffect || !cad->characterSkinnedMeshRenderer) return;
    characterToggleEffect = EffectManager::Instance()->CreateEffect(
        EffectType::EffectType_CharacterToggle, false, false, cad->characterSkinnedMeshRenderer->rootBone);
}

void PlayerEffect::InitAnimationEventListners(const Ref<AnimationHit>& animationHit) {
    animationHit->OnEffectStart.Add(this, &PlayerEffect::OnEffectStart);
    // The body disappears and returns at once, whereas the weapons change through FadeWeapons over
    // a short time.
    animationHit->OnHideCharacter.Add(this, [this] { ToggleCharacter(false); });
    animationHit->OnShowCharacter.Add(this, [this] { ToggleCharacter(true); });
    animationHit->OnHideWeapon.Add(this, [this] { FadeWeapons(false); });
    animationHit->OnShowWeapon.Add(this, [this] { FadeWeapons(true); });
}

// Must run only once per character: a second call would add the handlers again and load every
// effect twice.
void PlayerEffect::InitOnce() {
    PlayerBaseMovement& movement = *playerInit->playerMovement;
    movement.OnFirstJump.Add(this, [this] { ShowJump(firstJumpEffect); });
    movement.OnSecondJump.Add(this, [this] { ShowJump(secondJumpEffect); });
    // A character that is set to a new position must not trail walking dust there.
    movement.OnSetToPositionCalled.Add(this, [this] { walkEffect.Deactivate(); });

    const auto effects = EffectManager::Instance();
    // The root and the state are set before the request, because ParticleSystemData::Callback uses
    // both. Deactivate makes the effect stay off when it arrives, until something activates it.
    const auto load = [&](ParticleSystemData& holder, Ref<SceneObject> root, const EffectType* type) {
        holder.root = root;
        holder.Deactivate();
        effects->CreateEffect(&holder, type);
    };
    load(walkEffect, playerInit->uiRoot, EffectType::EffectType_Walk);
    // The dust of a jump hangs on the world's root, so it stays where the character took off.
    load(firstJumpEffect, effects->worldEffectRoot, EffectType::EffectType_Jump);
    load(secondJumpEffect, effects->worldEffectRoot, EffectType::EffectType_Jump2);
    load(loggingEffect, playerInit->uiRoot, EffectType::EffectType_Logging);
    load(herbEffect, playerInit->uiRoot, EffectType::EffectType_Herb);
    load(miningEffect, playerInit->uiRoot, EffectType::EffectType_Mining);
    load(diggingEffect, playerInit->uiRoot, EffectType::EffectType_Digging);
    load(drillEffect, playerInit->uiRoot, EffectType::EffectType_Drill);
}

void PlayerEffect::SetBasicAttack(const std::vector<Group>& attackCombo, const Group& jumpAttack) {
    // Needs the old list, so it runs before the new one is assigned.
    for (const Group& each : basicAttacks) playerGroupEffect->DeregisterEffect(each->skillData);
    basicAttacks = attackCombo;
    // The jump attack goes first, and empty entries are dropped afterwards: a combo of A, null, B
    // with the jump attack J becomes J, A, B. Without a jump attack it is A, B, so an index
    // doesn't identify an attack.
    basicAttacks.insert(basicAttacks.begin(), jumpAttack);
    std::erase(basicAttacks, nullptr);
    for (const Group& each : basicAttacks)
        playerGroupEffect->RegisterEffect(each.get(), each->skillData, each->skillExtraData);
}

// Level-up, potions, death and revival.

EffectPlayer& PlayerEffect::Kept(Ref<EffectPlayer>& player, const EffectType* type) {
    // Created at the first use and played again later, so effects that a character never needs
    // aren't created.
    if (!player) player = EffectManager::Instance()->CreateEffect(type, false, false, playerInit->uiRoot);
    return *player;
}

void PlayerEffect::OnLevelUp() { Kept(levelUpEffect, EffectType::EffectType_LevelUp).Play(); }
void PlayerEffect::OnDrinkPotion() { Kept(potionEffect, EffectType::EffectType_ConsumeHPPotion).Play(); }
void PlayerEffect::OnEatFood() { Kept(foodEffect, EffectType::EffectType_ConsumeFood).Play(); }
// Has no end of its own; OnRevival stops it.
void PlayerEffect::OnDeath() { Kept(deathEffect, EffectType::EffectType_Dead).PlayAsClampForever(1, 1, 0); }

void PlayerEffect::OnRevival() {
    if (deathEffect) deathEffect->StopEffect();
    Kept(revivalEffect, EffectType::EffectType_Revival).Play();
}

void PlayerEffect::ToggleFeverEffect() {
    // Loops until StopFeverEffect is called.
    Kept(feverEffect, EffectType::EffectType_Fever).PlayAsLoop(1, 1, EffectPlayer::Never, 0);
}

void PlayerEffect::StopFeverEffect() {
    if (feverEffect) feverEffect->StopEffect();
}

// Movement.

void PlayerEffect::RefreshState() { OnChageState(playerInit->CharacterState().movementState); }

void PlayerEffect::OnChageState(MovementStates state) {
    // Weapons are hidden while climbing and come back with any other state.
    ToggleWeapon(state != MovementStates::Climb);
    if (state == MovementStates::Move) walkEffect.Activate();
    else walkEffect.Deactivate();
}

void PlayerEffect::ShowJump(ParticleSystemData& dust) {
    // ParticleSystemData sets a local position, but the world's root lies at the origin, so the
    // world position fits. If the dust is still loading, position, rotation and state are stored
    // and applied on arrival.
    dust.SetPosition(playerInit->uiRoot->Position());
    dust.SetRotation(Quaternion::Euler(0, playerInit->CharacterState().facingDirection == 1 ? 0 : 180, 0));
    dust.Activate();
}

// Attacks.

void PlayerEffect::OnAttackStart(const Attack& data) {
    currentAttackData = data;
    if (data) {
        const PlayerAttackGroup& group = *data->attackGroup;
        // Only selects the effects; OnEffectStart and OnCheckHit show them when the animation or
        // the hit check gets there.
        playerGroupEffect->SetEffect(&group, group.skillData, group.skillExtraData);
        // Removes the weapons of a previous pet skill first, since one attack can follow another
        // without an end in between.
        playerInit->RemoveFakeWeapons();
        if (group.protocolType == eAttackProtocolType::PETSKILL && group.petData)
            playerInit->RequestFakeWeapons(group.petData->m_eWeaponType(), group.petData->m_nCustomFakeWeapon);
    }
    // The previous attack may have been cut off after hiding the body or the weapons, so the
    // normal look is restored.
    ResetModelRenderers();
}

void PlayerEffect::OnEffectStart() {
    // An animation event may still arrive after the attack has ended; nothing is shown then.
    if (currentAttackData) playerGroupEffect->ShowCastingEffect();
}

void PlayerEffect::OnCheckHit(int index) {
    if (currentAttackData) playerGroupEffect->ShowDoHitEffect(index);
}

void PlayerEffect::OnAttackEnd() {
    currentAttackData = nullptr;
    playerGroupEffect->ResetEffect();
    playerInit->RemoveFakeWeapons();
    ResetModelRenderers();
}

void PlayerEffect::OnPlayerCancelAttack(const Attack&) {
    playerGroupEffect->StopEffect(false);
    playerInit->RemoveFakeWeapons();
    ResetModelRenderers();
}

void PlayerEffect::OnPlayerChargeStart(const Ref<AChargeSkillProcess>& charge) {
    if (!charge) return;
    // A charge has no attack group yet, so its skill data is passed without one.
    playerGroupEffect->SetEffect(nullptr, charge->GetCurrentChargeSkillData(), charge->baseChargeExtraData());
    playerGroupEffect->ShowChargeLoopEffect();
}

void PlayerEffect::OnPlayerChargeTierChange(const Ref<AChargeSkillProcess>& charge) {
    // Stops the loop of the old tier before the next one is selected. For a null charge, both
    // calls do nothing.
    if (charge) playerGroupEffect->StopEffect(false);
    OnPlayerChargeStart(charge);
}

void PlayerEffect::ClearEffect(int skillID) { playerGroupEffect->ClearEffect(skillID); }

// Social motions.

void PlayerEffect::CreateSocialEmoticonEffect() {
    if (m_SocialMotionSlotEffect) return; // created only once, as it is kept when the model changes
    const auto original = BundlePatchManager::Instance()->ResourcesLoad<SocialMotionSlot>(
        AssetBundleGroupName::PublicUI, EffectType::EffectType_SocialEmoticon->Value);
    m_SocialMotionSlotEffect = Instantiate(original, playerInit->uiRoot);
    // Without the slot, the two handlers below return at once, so social motions show no effects
    // either.
    if (!m_SocialMotionSlotEffect) return;
    const Ref<SceneObject> slot = &m_SocialMotionSlotEffect->Object();
    slot->SetLocalPosition({0, 1.45f, -4});
    m_SocialMotionSlotEffect->Init(nullptr, E_SOCIALSLOT_STATE::EMPTY, E_SOCIALSLOT_TYPE::FIELD_MAIN);
    m_SocialMotionSlotEffect->StopSpriteAnimation();
    // Stays hidden until a motion is shown.
    slot->SetActive(false);
    CustomUtils::SetLayerRecursively("3DObjects", slot);
}

void PlayerEffect::OnShowSocialMotionEffect(const Motion& play, const std::function<void()>& click) {
    if (!play || !m_SocialMotionSlotEffect) return;
    const SocialMotionData& motion = *play->m_Data;
    // Only a motion for two whose partner hasn't joined yet gets the waiting slot.
    const bool waits = motion.m_eInteractionType() == E_SOCIAL_MOTION_INTERACTION_TYPE::DUO &&
                       play->m_ePlayType == E_SOCIAL_MOTION_PLAY_TYPE::WAIT;
    m_SocialMotionSlotEffect->Object().SetActive(true);
    m_SocialMotionSlotEffect->SetOwnerCid(play->m_nPlayTargetCid);
    m_SocialMotionSlotEffect->Init(&motion, E_SOCIALSLOT_STATE::OPEN,
                                   waits ? E_SOCIALSLOT_TYPE::FIELD_WAIT : E_SOCIALSLOT_TYPE::FIELD_MAIN, click);

    // The caster and the partner have their own effect groups; an ID below 1 means there is none.
    const int group = play->m_bIsCasterPlay() ? motion.m_nEffectGroupId_Casting() : motion.m_nEffectGroupId_Target();
    if (group < 1) return;
    const SkillEffectEnv& env = playerGroupEffect->Env();
    for (const EffectGroupData& row : EffectGroupDataManager::Instance()->GetEffectGroupList(group)) {
        const auto parent = env.GetBone(row);
        // Rows without a usable parent are skipped, and the rest of the group still plays.
        if (!parent) continue;
        const auto player = EffectManager::Instance()->CreateEffect(row.resource_name, false, true, parent);
        // Uses the same environment as the skills, but passes an empty attack area because a
        // motion hits nothing.
        env.Place(*player, row, {}, false);
        // A percentage, as for skills: 150 gives 1.5. Values below 1 count as not set and give the
        // normal size.
        player->PlayEffect(1, row.scale >= 1 ? static_cast<float>(row.scale) * 0.01f : 1, 0);
        m_EffectList.push_back(player);
    }
}

void PlayerEffect::OnHideSocialMotionEffect(const Motion& play) {
    if (!play || !m_SocialMotionSlotEffect) return;
    m_SocialMotionSlotEffect->StopSpriteAnimation();
    m_SocialMotionSlotEffect->Object().SetActive(false);
    // Empties the list first, so these players can't be stopped again by the next motion or by
    // OnDestroy. Entries may be null if their parent was destroyed.
    for (const auto& each : std::exchange(m_EffectList, {}))
        if (each) each->StopEffect(true);
}

// Showing and hiding the model.

void PlayerEffect::ResetModelRenderers() {
    // Events can arrive before SetResources, and ToggleCharacter uses `cad` without a test of its
    // own.
    if (!cad) return;
    ToggleCharacter(true);
    // Black adds no light, so this also removes the white that FadeWeapons leaves on a hidden
    // weapon.
    for (const auto& weapon : {cad->GetCurrentPrimaryWeaponRenderer(), cad->GetCurrentSecondaryWeaponRenderer()})
        for (const auto& material : weapon ? weapon->OwnMaterials() : Materials())
            material->SetColor(AddedLight, Black);
}

// Switches only the renderers of the body, so its object and bones stay active, while weapons are
// switched as whole objects.
void PlayerEffect::ToggleCharacter(bool on) {
    const Ref<ModelRenderer> body = cad->characterSkinnedMeshRenderer;
    for (const auto& each : {body, cad->headRenderer, cad->helmetRenderer})
        if (each) each->SetEnabled(on);
    ToggleWeapon(on);
}

void PlayerEffect::ToggleWeapon(bool on) {
    if (!cad) return;
    for (const auto& weapon : {cad->GetCurrentPrimaryWeapon(), cad->GetCurrentSecondaryWeapon()})
        if (weapon) weapon->SetActive(on);
}

// Only prepares the change; UpdateWeapons does the work. A new call replaces a change that is
// still running and starts its time again.
void PlayerEffect::FadeWeapons(bool show) {
    changeMats.clear();
    toggle = show;
    deltaTime = 0;
    for (const auto& weapon : {cad->GetCurrentPrimaryWeaponRenderer(), cad->GetCurrentSecondaryWeaponRenderer()})
        if (weapon && weapon->OwnMaterial()) changeMats.push_back(weapon->OwnMaterial());
}

// Has to be called every frame. An empty list means that no change is running.
void PlayerEffect::UpdateWeapons() {
    if (changeMats.empty()) return;
    // The share applies to the current color, not the first one, so the change speeds up. Hiding
    // with frames of 0.05 seconds has shares of 0, 0.25, 0.5, 0.75 and 1, and the light goes 0,
    // 0.25, 0.625, 0.906, 1.
    const float share = deltaTime / changeWeaponDuration;
    for (const auto& each : changeMats)
        each->SetColor(AddedLight, Lerp(each->GetColor(AddedLight), toggle ? Black : White, share));
    deltaTime += Clock::DeltaTime();
    // Tests the share from before the time was added, so the end comes only after the full target
    // color has been set.
    if (share < 1) return;
    // The objects are switched only at the end, so a weapon lights up before it disappears. If the
    // character has begun to climb meanwhile, the weapons stay hidden.
    ToggleWeapon(toggle && playerInit->CharacterState().movementState != MovementStates::Climb);
    changeMats.clear();
}

void PlayerEffect::SwitchTrails(bool on) {
    for (const auto* trails : {&primaryWeaponTrail, &secondaryWeaponTrail})
        for (const auto& each : *trails)
            if (each) each->SetEnabled(on);
}
