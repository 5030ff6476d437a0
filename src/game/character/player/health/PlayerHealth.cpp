/*
 * Runs a player character's health from loading through hits, death and revival, and manages its
 * mana or fury. SetData relies on the playerInit and CharacterState that SetupEvents stores. A
 * fatal Hit leads through StartPlayDeath and PlayDeath to the Fall routine, whose last animation
 * carries the callback that may open the revival window; Rebirth cancels all of this. The isDying
 * flag guards the whole path, so the order in which it changes relative to SetHP matters. Mana and
 * fury share lastRegenTime but give it different meanings.
 */
#include "game/character/player/health/PlayerHealth.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerFever.h"
#include "game/character/player/PlayerSound.h"
#include "game/character/player/health/ReBirthPopup.h"
#include "game/character/player/stats/ACharacterStats.h"
#include "game/director/BattleDisplay.h"
#include "game/hub/GameScene_Base.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/constants/CommonAnimation.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"

namespace Clips = Constants::CommonAnimation;

static constexpr int fullFever = 500;
static constexpr float longestFall = 5, furyPause = 2; // seconds
static constexpr char deathKey[] = "Death";

COMPONENT(PlayerHealth);

void PlayerHealth::SetData() {
    UCD = playerInit->userCharacterData;
    id = UCD->CID;
    characterName = UCD->Name();
    gender = UCD->Gender;
    job = UCD->Job();
    weapon = UCD->primaryWeaponType;
    // HP and the maximums are written directly, so no held damage is landed and no signal fires
    // until OnHPChange at the end, when all fields are filled.
    hp = UCD->HP;
    maxHP = UCD->MaxHP();
    fv = UCD->fv;
    maxFv = fullFever;
    jobType = ::JobType::GetJobType(job);
    energyType = jobType ? jobType->energyType : EnergyPoolType::Mana;

    FindHitBox();
    if (faction() != Faction::Player) TouchEventRegister(*playerInit->modelRoot);
    else if (UsesFury()) fury.max = UCD->MaxFP;
    else mana.max = UCD->MaxMP;

    CharacterState->isAttacking = CharacterState->isDying = false;
    regenMana = !UsesFury();
    // The table value is in milliseconds: 3000 becomes 3 seconds.
    manaRegenTimer = static_cast<float>(BasisType::MANA_REGENERATE_TIME->GetInt()) * 0.001f;
    lastRegenTime = Clock::UnscaledTime();
    OnHPChange();
}

void PlayerHealth::FindHitBox() {
    hitArea = playerInit->modelRoot->Get<BoxCollider>();
    if (hitArea) return;
    Debugs::LogError("캐릭터의 히트박스가 설정이 안되어있습니다.");
    hitArea = playerInit->modelRoot->Add<BoxCollider>();
    // The substitute box stands on the model's origin: with a height of 1 and its centre at 0.5,
    // it reaches from 0 to 1.
    hitArea->size = {0.5f, 1, 0.5f};
    hitArea->center = {0, 0.5f, 0};
}

// Hits.

void PlayerHealth::Hit(const AttackerPacketData& attacker, const VictimPacketData& victim) {
    if (CharacterState->isDying) return;

    StartBattleTimer(0);
    SetHP_Reduce(victim.damageAmount);
    if (hp > 0) Flinch(attacker, victim);

    // In these two scenes the local HP decides about death. Elsewhere the packet's flags do, so a
    // character whose HP drops to 0 without such a flag is not dying yet.
    if (CurScene() == GameScene::LocalDungeon || CurScene() == GameScene::Tutorial) {
        if (hp <= 0) StartPlayDeath();
    } else if (victim.isPvPDead) {
        SetHP(1);
        OnPvPDeath();
    } else if (victim.isDead || victim.isAlreadyDead) {
        StartPlayDeath();
    }
    BattleDisplay::Instance()->HandleOnHit(attacker, victim);
}

void PlayerHealth::Flinch(const AttackerPacketData& attacker, const VictimPacketData& victim) {
    OnHit();
    if (CurScene() != GameScene::PVP) {
        const auto from = Find(attacker.faction, attacker.id);
        // Points away from the attacker: -1 if it stands to the right, otherwise 1, which also
        // covers an attacker that Find doesn't know.
        const int side = from && from->Object().Position().x > Object().Position().x ? -1 : 1;
        ApplyKnockBack(attacker.faction != Faction::Monster, attacker.skillID, side);
    }
    if (victim.damageAmount >= 1) GetFuryPointByGettingHit();
    playerInit->playerSound->HandleOnPlayerHit(victim.isCrit);
}

void PlayerHealth::RemoveDebufF(int sleepBuffGroupID) { UCD->RemoveBuff(sleepBuffGroupID); }

// Death and revival.

void PlayerHealth::StartPlayDeath(int) {
    // The scene is remembered because it can change while the character falls, and then the window
    // must not open. The callback captures plain values, so it doesn't depend on this component.
    PlayDeath([isPlayer = playerInit->IsPlayer(), deathScene = CurScene()] {
        if (!isPlayer || CurScene() != deathScene || deathScene == GameScene::LocalDungeon) return;
        ReBirthPopup::Open(deathScene);
    });
}

void PlayerHealth::PlayDeath(std::function<void()> invokeAtEndOfAnimation) {
    if (CharacterState->isDying) return;
    if (playerInit->IsPlayer() && CurScene() == GameScene::Field)
        OrvaneUIManager::Instance()->CloseAllUIExcept({UIControlType::POWER_SAVING_UI});
    falling = Fall(std::move(invokeAtEndOfAnimation));
    StartRoutine(falling);
    // Must precede SetHP, which lands held-back damage: Hit ignores a dying character, so those
    // hits can't start a second death.
    CharacterState->isDying = true;
    SetHP(0);
    OnDeath();
}

Routine PlayerHealth::Fall(std::function<void()> atEnd) {
    const Ref<PlayerAnimation> animation = playerInit->playerAnimation;
    animation->StopAllAnimations();
    animation->PlayAnimation(Clips::dieUpString);
    // Moves on after 70% of the clip, so 0.7 seconds for a clip of 1 second.
    co_yield Yield{Yield::Until::Seconds, 0.7f * animation->GetAnimationLength(Clips::dieUpString)};

    animation->PlayAnimation(Clips::dieDownString);
    const auto rests = [&state = *CharacterState] {
        return state.movementState == MovementStates::Idle ||
               (state.movementState == MovementStates::Climb && state.isHorizontalRope && state.isClimbIdle);
    };
    // Holds the falling pose until the character stands or hangs still on a horizontal rope, but
    // gives up after longestFall so that the death always reaches its last animation.
    for (float elapsed = 0; !rests() && elapsed <= longestFall; elapsed += Clock::UnscaledDeltaTime()) co_yield nullptr;

    animation->StopAllAnimations();
    animation->PlayAnimation(Clips::dieEndString, std::move(atEnd), 1, true, 0.1f, deathKey);
}

void PlayerHealth::StopFalling() {
    if (!falling) return;
    StopRoutine(std::exchange(falling, nullptr));
    PlayerAnimation& animation = *playerInit->playerAnimation;
    // Stopping the routine isn't enough, as it may already have handed its callback to the last
    // animation. Without this, the revival window could open for a living character.
    animation.RemoveAnimationExtraEvent(deathKey);
    animation.StopAnimation(Clips::dieUpString);
    animation.StopAnimation(Clips::dieDownString);
}

// LandHeldDamage has to run while isDying is still set, because that is what makes Hit ignore the
// damage.
void PlayerHealth::Rebirth(int newHP) {
    LandHeldDamage(); // otherwise the held-back hits would kill the character again
    StopFalling();
    CharacterState->isDying = CharacterState->isAttacking = false;
    SetHP(newHP);
    OnRevival();
    if (playerInit->IsPlayer()) BattleDisplay::Instance()->bd_ChangeMapColor.Reset();
    ClearStatus();
}

void PlayerHealth::ResetStatus(int resetHP, int resetEnergy, int resetFV) {
    OnReset();
    CommonUtil::CloseUIByType(UIControlType::GAME_POPUP_REBIRTH);
    // A resetHP of -1 stands for full health.
    const int newHP = resetHP == -1 ? maxHP : resetHP;
    CharacterState->isDying ? Rebirth(newHP) : SetHP(newHP);
    // Rebirth has cleared both flags already, but the SetHP branch leaves isAttacking as it was.
    CharacterState->isDying = CharacterState->isAttacking = false;
    SetEnergy(resetEnergy);
    playerInit->playerFever->TurnOnFeverMode(false); // must come first, as it empties the gauge
    fv = resetFV;
    ClearStatus();
}

// Energy.

const CharacterStats& PlayerHealth::Stats() const {
    if (!playerInit->playerStats) ThrowAbsent(typeid(CharacterStats));
    return playerInit->playerStats->RealStat();
}

void PlayerHealth::SetEnergy(int amount) {
    UsesFury() ? SetFP(amount) : SetMP(amount);
    ResetEnergyRegeneration();
}

void PlayerHealth::ResetEnergyRegeneration() {
    // For mana this is the start of the current interval. For fury it is the last time a hit taken
    // gave points, and moving it would delay the next gain.
    if (!UsesFury()) lastRegenTime = Clock::UnscaledTime();
}

void PlayerHealth::UseEnergy(int amount) {
    const float reduction = UsesFury() ? Stats().FuryCostReduction : Stats().ManaCostReduction;
    // calculated with floats: 100 minus 10% is 90, not 89
    const int cost = ToInt(static_cast<float>(amount) * (1 - reduction));
    // Spending from a full pool starts a new interval, so the first regeneration comes a whole
    // interval later.
    if (MP() == MaxMP()) ResetEnergyRegeneration();
    if (GetCurrentEnergy() < cost) Debugs::LogError(UsesFury() ? "Not enough fury!" : "Not enough mana!");
    // A cost above the current energy is logged but still empties the pool: 5 minus 8 leaves 0.
    const int left = std::max(GetCurrentEnergy() - cost, 0);
    UsesFury() ? SetFP(left) : SetMP(left);
}

// Integer division: a maximum of 200 with a bonus of 2 gives 5 + 2 + 1 = 8. Three hits dealt then
// bring 24 points, and one hit taken brings 16.
int PlayerHealth::FuryStep() const { return MaxFP() / 40 + Stats().FuryRegenerationBonus + 1; }

void PlayerHealth::GetFuryPointByAttack(int hitCounts) {
    if (UsesFury()) SetFP(FP() + hitCounts * std::clamp(FuryStep(), 1, 14));
}

void PlayerHealth::GetFuryPointByGettingHit() {
    // Hits in quick succession count once, as the next gain needs more than furyPause seconds
    // since the last.
    if (!UsesFury() || Clock::UnscaledTime() <= lastRegenTime + furyPause) return;
    SetFP(FP() + std::clamp(FuryStep() * 2, 1, 28));
    lastRegenTime = Clock::UnscaledTime();
}

void PlayerHealth::OnUpdate() {
    // The check of the timer also protects the division below from zero.
    if (!regenMana || faction() != Faction::Player || manaRegenTimer <= 0) return;
    const auto scene = GameScene_Base::Current();
    // Moving the start time along keeps the wait from being paid out as mana afterwards.
    if (scene && scene->IsStageAwaited()) return ResetEnergyRegeneration();
    const int ticks = ToInt((Clock::UnscaledTime() - lastRegenTime) / manaRegenTimer);
    if (ticks < 1) return;
    // Advances by the ticks used, not to the present, so the rest carries over. With a 3-second
    // timer and 7 seconds gone, 2 ticks are paid and 1 second remains. At a maximum of 400 and a
    // bonus of 4, each tick gives 10 + 4 + 1 = 15 mana.
    lastRegenTime += static_cast<float>(ticks) * manaRegenTimer;
    SetMP(MP() + ticks * std::clamp(MaxMP() / 40 + Stats().ManaRegenerationBonus + 1, 1, 25));
}
