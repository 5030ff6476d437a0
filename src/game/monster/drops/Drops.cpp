#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/CharacterManager.h"
#include "game/effects/EffectManager.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/drops/DropMotions.h"
#include "game/monster/drops/TokenDropEffect.h"
#include "ground/core/time/YieldInstructionCache.h"

using enum EffectManager::eEffectPoolType;
using namespace DropMotions;
using YieldInstructionCache::WaitForSeconds;

namespace {

constexpr float IconScale = 0.03f, TokenSeconds = 1.2f;

Vector3 AtDepth(Vector3 place) { return {place.x, place.y, DropDepth}; }

/// The drop pops up, stays for a moment, flies to the target and shrinks away.
Routine DropItemEffect(Ref<SceneObject> target, Vector3 fromPos, Vector3 toPos, Ref<SceneObject> dropPrefab,
                       bool useSpinEffect) {
    const auto effects = EffectManager::Instance();
    const auto sparkle = dropPrefab->Child(1);
    dropPrefab->SetLocalPosition(fromPos);
    sparkle->SetActive(false);
    dropPrefab->SetActive(true);
    if (const auto icon = dropPrefab->Child(0)->Get<Kit2dSprite>(); icon && icon->Collection()) {
        const float peak = useSpinEffect ? 0.09f : 0.036f;
        icon->SetColor({});
        effects->StartRoutine(MoveObject(dropPrefab, AtDepth(fromPos), AtDepth(toPos), 0.3f));
        co_yield ChangeScaleObject(icon, 0, peak, 0.3f);
        sparkle->SetActive(true);
        if (useSpinEffect) co_yield SpinObject(&icon->Object(), {0, 1, 0}, {0, 1000, 0}, 1.5f);
        co_yield ChangeScaleObject(icon, peak, IconScale, 0.1f);
        co_yield WaitForSeconds(0.3f);
        co_yield MoveObject(dropPrefab, AtDepth(dropPrefab->LocalPosition()), target, 0.6f, 0.1f);
        if (target) dropPrefab->SetLocalPosition(ChestOf(*target));
        sparkle->SetActive(false);
        co_yield ChangeScaleObject(icon, IconScale, 0, 0.3f);
        icon->SetScale({IconScale, IconScale, IconScale});
    }
    dropPrefab->SetActive(false);
    dropPrefab->Parent()->SetActive(false);
    effects->PushEffectPool(ITEM_DROP, dropPrefab->Parent());
}

Routine DropTokenEffect(Ref<TokenDropEffect> label, Vector3 pos) {
    label->StartMoving(TokenSeconds, pos + Vector3{0, 0.3f, 0});
    co_yield WaitForSeconds(TokenSeconds);
    if (!label) co_return;
    label->Object().SetActive(false);
    EffectManager::Instance()->PushEffectPool(TOKEN_DROP, &label->Object());
}

/// Variants: normal item, high-grade item, normal pet, high-grade pet.
void StartDrop(EffectManager& effects, Ref<SceneObject> target, Vector3 from, Vector3 to, int variant) {
    const auto object = effects.PopEffectPool(ITEM_DROP);
    if (!object) return;
    object->SetActive(true);
    effects.StartRoutine(DropItemEffect(target, from, to, object->Child(variant), variant % 2 == 1));
}

} // namespace

void EffectManager::StartItemDropEffect(int, int monsterID, int dropItemType, int itemGrade) {
    const Ref<MonsterAI> monster = MonsterSpawnManager::Instance()->GetMonsterAI(monsterID);
    const auto own = CharacterManager::Instance()->PlayerCharacterTrans();
    if (!monster || !own) return;
    const int variant = dropItemType == 0 || dropItemType == 1 ? dropItemType * 2 + (itemGrade > 2) : 0;
    const Vector3 from{monster->Object().Position().x, own->Position().y + 1, DropDepth};
    StartDrop(*this, own, from, from + Vector3{0, 0.5f, 0}, variant);
}

void EffectManager::StartResourceDropEffect(Vector3 ResPos, int) {
    StartDrop(*this, CharacterManager::Instance()->PlayerCharacterTrans(), ResPos, ResPos, 0);
}

void EffectManager::StartTokenDropEffect(eTokenDropType droppedTokenType, int amount, int amount2, Vector3 pos) {
    const auto object = PopEffectPool(TOKEN_DROP);
    if (!object) return;
    const auto label = object->Get<TokenDropEffect>();
    if (droppedTokenType == eTokenDropType::ExpWithElly) label->SetEllyAndExp(amount, amount2);
    else label->SetExp(amount);
    StartRoutine(DropTokenEffect(label, pos));
}
