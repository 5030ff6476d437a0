/*
 * Shows what happens on and around a monster: its growth at spawn, boss effects, tints and warning
 * areas on the floor. Init must run first, since the spawn, death and tint code reaches the
 * monster through monAI and the materials in skins. Tints share one colour per material:
 * ChangeColor derives the resting tint from the AI's state, and Brighten adds to it for a while
 * before ChangeColor restores it. Floor areas are borrowed from the effect pool, addressed by
 * their slot, and given back by ClearAllEffect.
 */
#include "game/monster/body/MonsterEffect.h"

#include <numbers>

#include "engine/draw/Material.h"
#include "engine/models/ModelRenderer.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/model/components/ModelPrefabConfig.h"
#include "game/character/player/CharacterUI.h"
#include "game/director/BattleDisplay.h"
#include "game/hub/GameScene_Base.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/body/MonsterHealth.h"
#include "ground/ui/scenes/GameSceneManager.h"

COMPONENT(MonsterEffect);

using Pool = EffectManager::eEffectPoolType;
using Tint = Constants::MonsterShaderColorType;

static bool InScene(const GameScene* scene) { return GameSceneManager::Instance()->CurScene() == scene; }

void MonsterEffect::Init(MonsterAI& owner) {
    monAI = &owner;
    if (const auto config = owner.prefabDatas.modelConfig)
        for (const auto& renderer : config->skinnedMeshRenderers) {
            const auto material = renderer->OwnMaterial();
            const auto* colors = material ? Constants::GetMonsterShaderColors(*material) : nullptr;
            if (!colors) break;
            skins.push_back({material, colors});
        }
    OnSpawn();
}

// Spawning and dying.

void MonsterEffect::OnSpawn() {
    if (InScene(GameScene::Wedding)) return;
    const MonsterDataValues& data = monAI->monsterDatas;
    // A field raid boss grows to its size during its wait time, while others have it at once.
    if (monAI->createDatas.scaleControlEffect == eI_ScaleControlEffect::FIELD_RAID)
        StartRoutine(ControlMonsterScale(data.modelScale(), data.waitTime()));
    else monAI->prefabDatas.modelGO->SetLocalScale(Vector3{1, 1, 1} * data.modelScale());

    if (monAI->aiGradeType == eAiGradeType::NORMAL) return;
    const MonsterHealth& health = *monAI->monsterHealth;
    EffectManager::Instance()->PopEffectPool(Pool::BOSS_START, {0, health.actualCenterHeight, monsterDepth}, {},
                                             health.actualWidth / 2, &Object());
    ShowBossPointers();
}

// Follows a quarter of a sine wave, fast at first and slow at the end. With a target of 3 and 2
// seconds, the scale after 1 second is 1 + 2 * 0.71, about 2.41. A duration of 0 skips the loop
// and sets the target scale directly.
Routine MonsterEffect::ControlMonsterScale(float targetScale, float durationTime) {
    const Ref<SceneObject> model = monAI->prefabDatas.modelGO;
    for (float elapsed = 0; elapsed < durationTime; elapsed += Clock::FixedStep()) {
        const float eased = std::sin(elapsed / durationTime * std::numbers::pi_v<float> / 2);
        model->SetLocalScale(Vector3{1, 1, 1} * (1 + (targetScale - 1) * eased));
        co_yield Yield{Yield::Until::FixedStep};
        // The model may be gone or the boss dying after the pause, so both are checked before the
        // scale is touched again.
        if (!model || monAI->CharacterState().isDying) co_return;
    }
    // The loop ends before the sine reaches 1, so the exact size is set here.
    model->SetLocalScale(Vector3{1, 1, 1} * targetScale);
    // moves the monster's name plate up
    if (monAI->prefabDatas.modelRoot->ActiveSelf()) monAI->charUIManager->Init(monAI);
}

void MonsterEffect::ShowBossPointers() const {
    using enum BattleDisplay::eScreenPointerType;
    using Motion = BattleDisplay::ePointerAnimation;
    const auto display = BattleDisplay::Instance();
    const Vector3 offset{0, monAI->monsterHealth->actualCenterHeight, 0};
    // Passed to both pointers as their test for whether the boss is gone or dying.
    const auto isGone = [boss = monAI] { return !boss || boss->CharacterState().isDying; };
    display->bd_OffScreenPointer.Play(RAID_POINTER, Motion::TWEEN_SCALE, &Object(), offset, isGone, false, true, 0.05f);
    display->bd_OffScreenPointer.Play(RAID_ICON, Motion::NONE, &Object(), offset, isGone, true, false, 0.15f);
    display->bd_VibratorService.Play({0, 1, 0.2f, 1, 0.2f});
}

void MonsterEffect::PlaySpawnCameraEffect() {
    if (monAI->createDatas.spawnCameraEffect != eI_SpawnCameraEffect::DUNGEON_BOSS) return;
    // Measured now because updates stop during the display; the goal distance is set to the
    // player's for that time.
    monAI->GetEnemyDistance();
    monAI->syncDis = monAI->playerDis;
    ChangeMonsterColor(Tint::Default);
    // Sets the flag and tells whether it was set already, so a display isn't started while updates
    // are stopped. Server records are ignored too until the callback clears it.
    if (std::exchange(monAI->StopUpdate, true)) return;
    BattleDisplay::Instance()->StartDungeonBossAppearDisplay(monAI, Bound(this, [this] { monAI->StopUpdate = false; }));
}

void MonsterEffect::OnSkill() const {
    const auto config = monAI->prefabDatas.modelConfig;
    if (!config || config->skinnedMeshRenderers.empty()) return;
    // horzDir points from the monster to the player; the minus sign turns it round.
    BattleDisplay::Instance()->HandleOnAttack(config->skinnedMeshRenderers.front()->IsVisible(),
                                              -static_cast<int>(monAI->playerDis.horzDir()));
}

static void ShowBossFinale(int attackerID, int monsterKey) {
    const auto display = BattleDisplay::Instance();
    if (!InScene(GameScene::Wedding)) display->StartDungeonBossDeathDisplay(attackerID, monsterKey, 3);
    // A local dungeon shows no success alert, so OnBossFinaleEnd isn't called from here either.
    if (InScene(GameScene::LocalDungeon)) return;
    display->bd_OnScreenAlert.Play(BattleDisplay::eScreenAlertType::DUNGEON_SUCCESS, [] {
        // Looked up when the callback runs, as the scene may have changed or ended by then.
        if (const auto scene = GameScene_Base::Current()) scene->OnBossFinaleEnd();
    });
}

void MonsterEffect::OnDead(const AttackerPacketData& attacker, const VictimPacketData& victim) {
    // Comes before the test of the grade, so the finale depends on the monster's create data
    // alone.
    if (monAI->createDatas.deadCameraEffect == eI_deadCameraEffect::DUNGEON_BOSS)
        ShowBossFinale(attacker.id, victim.id);
    if (monAI->aiGradeType == eAiGradeType::NORMAL) return;
    const MonsterHealth& health = *monAI->monsterHealth;
    const Vector3 at = Object().Position();
    // Placed at a fixed point in the world, unlike the start effect, which is given the monster's
    // object.
    EffectManager::Instance()->PopEffectPool(
        monAI->aiGradeType == eAiGradeType::BOSS ? Pool::BOSS_DEAD : Pool::EPIC_BOSS_DEAD,
        {at.x, at.y + health.actualCenterHeight, monsterDepth}, {}, health.actualWidth);
    StartColorChangeOnHit(colorChangeOnDeadDuration, 2);
}

// Tints.

void MonsterEffect::ChangeColor() {
    const eI_ChangeColor kind = monAI->createDatas.changeColor;
    const eAiStateType state = monAI->AiStateType();
    // Grey marks a monster that is waiting or giving up, and for the LOCK type also one whose
    // target is locked. With NONE it never turns grey.
    const bool rests = state == eAiStateType::WAIT_TIME || state == eAiStateType::GIVE_UP;
    const bool isTaken = kind == eI_ChangeColor::LOCK && monAI->aggro.isLocked();
    const bool grey = kind != eI_ChangeColor::NONE && (rests || isTaken);
    if (state == eAiStateType::RESPAWNING && colorChangeOnHitRoutine) // otherwise a boss would respawn white
        StopRoutine(std::exchange(colorChangeOnHitRoutine, {}));
    ChangeMonsterColor(grey ? Tint::OnLocked : Tint::Default);
}

void MonsterEffect::ChangeMonsterColor(Tint type) {
    for (const auto& [material, colors] : skins)
        material->SetColor("_Color", type == Tint::OnHit      ? colors->mainColor_OnHit
                                     : type == Tint::OnLocked ? Color(colors->mainColor_OnLocked)
                                                              : Color(colors->mainColor_Original));
}

void MonsterEffect::StartColorChangeOnHit(float seconds, float strength) {
    if (colorChangeOnHitRoutine) {
        StopRoutine(colorChangeOnHitRoutine);
        // Brighten adds to whatever colour it finds, so the resting tint has to be restored first;
        // otherwise quick hits would add up.
        ChangeColor();
    }
    // Stored before it starts, because the routine clears this field itself when it ends.
    colorChangeOnHitRoutine = Brighten(seconds, strength);
    StartRoutine(colorChangeOnHitRoutine);
}

Routine MonsterEffect::Brighten(float seconds, float strength) {
    // The colour is read anew each frame, so the brightness builds up. With red at 0.5, a hit
    // colour of 0.1 and strength 2, it is 0.7 after the first frame and 0.9 after the second.
    // Alpha stays as it was.
    for (float elapsed = 0; elapsed < seconds; elapsed += Clock::DeltaTime()) {
        for (const auto& [material, colors] : skins) { // transparent materials have black in the table
            const Color now = material->GetColor("_Color"), add = colors->mainColor_OnHit;
            material->SetColor("_Color",
                               {now.r + add.r * strength, now.g + add.g * strength, now.b + add.b * strength, now.a});
        }
        co_yield nullptr;
    }
    // Cleared before ChangeColor, which would otherwise try to stop this very routine if the
    // monster is respawning.
    colorChangeOnHitRoutine = nullptr;
    ChangeColor();
}

// Warning areas on the floor.

void MonsterEffect::AreaFloor::SetScale(float scale) {
    for (ParticleHandle& particles : ps) particles.SetSize(scale);
}

// Returns the slot of the warning area, or -1 if there is no name, no effect or no free slot.
// Slots fill from the front, and skills with the same pool type share one, so asking again for a
// type gives the same slot.
int MonsterEffect::Init_SkillEffectArea(std::string_view effectName) {
    if (effectName.empty()) return -1;
    const Pool kind = EffectManager::GetMonsterSkillAreaPoolType(effectName);
    for (int id = 0; id < std::ssize(skillArea); id++) {
        AreaFloor& floor = skillArea[static_cast<size_t>(id)];
        if (!floor.go) {
            floor = {kind, EffectManager::Instance()->PopEffectPool(kind), {}};
            if (!floor.go) return -1;
            floor.go->SetActive(true);
            floor.ps = ParticleHandle::AllBelow(floor.go);
            // Hidden until Activate_AreaFloor places it.
            floor.go->SetActive(false);
        }
        if (floor.poolType == kind) return id;
    }
    return -1;
}

void MonsterEffect::Activate_AreaFloor(int id, float width, Vector2 position) {
    // A skill without a warning area has the id -1, and activating it clears what an earlier skill
    // left visible.
    if (id < 0) return HideAreaFloors();
    AreaFloor& floor = skillArea.at(static_cast<size_t>(id));
    if (!floor.go) return;
    // The tilt grows with the width within limits: width 5 gives 3 degrees, and from width 11 on
    // it stays at 9. The scale below is 1.75 for width 5.
    floor.go->SetLocalRotation(Quaternion::Euler(std::clamp(width - 2, -2.f, 9.f), 0, 0));
    floor.go->SetPosition({position.x, position.y, monsterDepth});
    floor.SetScale(width * 0.35f);
    floor.go->SetActive(true);
}

void MonsterEffect::HideAreaFloors() {
    for (const AreaFloor& floor : skillArea)
        if (floor.go) floor.go->SetActive(false);
}

void MonsterEffect::ClearAllEffect() {
    HideAreaFloors();
    // Empties the slots while the old ones are handed back. An id from before then finds no
    // object, and activating it does nothing until Init_SkillEffectArea fills the slot again.
    for (AreaFloor& floor : std::exchange(skillArea, {})) {
        if (!floor.go) continue;
        // Undoes the width scaling, since the pool may hand the same object to another monster.
        floor.SetScale(1);
        EffectManager::Instance()->PushEffectPool(floor.poolType, floor.go);
    }
}
