/*
 * Creates effects for single events, such as level-ups and teleports. Level-up effects are new
 * objects attached to the character or pet, while teleport effects stay in the world and reuse
 * idle players from effectPlayerPool.
 */
#include "engine/BoxCollider.h"
#include "engine/Template.h"
#include "game/character/player/CharacterManager.h"
#include "game/effects/EffectManager.h"
#include "game/effects/EffectPlayer.h"
#include "ground/core/time/YieldInstructionCache.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/constants/EffectNames.h"
#include "user/character/UserCharacterData.h"

static constexpr float LevelUpSeconds = 10;

// A `cid` of -1 means the hero. Nothing happens if the character isn't there.
void EffectManager::CharacterLevelUp(int cid) {
    const auto characters = CharacterManager::Instance();
    const auto parent = cid == -1 ? characters->PlayerCharacterTrans() : characters->GetPlayerTransform(cid);
    const auto effect = parent ? Instantiate(LoadEffect(Constants::playerLevelUpEffectString), parent) : nullptr;
    if (!effect) return;
    CustomUtils::ResetTransformValues(effect);
    Destroy(effect, LevelUpSeconds);
}

void EffectManager::PetLevelUpEffect(Ref<SceneObject> petTr, bool isMaxLevel) {
    if (!petTr) return;
    const auto collider = petTr->GetInChildren<BoxCollider>();
    // Starts at the height of the pet's collider, or 0.5 above the pet if it has none.
    const Vector3 above = petTr->Position() + Vector3{0, collider ? collider->WorldRect().height : 0.5f, 0};
    const char* name = isMaxLevel ? Constants::petLevelupMaxEffectString : Constants::petLevelupEffectString;
    Instantiate(LoadEffect(name), above, {}, petTr);
}

void EffectManager::CreateTeleportEffect(int cid, const EffectType* effectType) {
    const auto character = CharacterManager::Instance()->GetPlayerTransform(cid);
    if (!effectType || !character) return;
    auto& players = effectPlayerPool[effectType];
    // Drops players that have been destroyed, since the search below dereferences each entry.
    std::erase(players, nullptr);
    // Checks playState, not the end time: a player whose template is still loading has no end time, but is in use.
    const auto idle = std::ranges::find_if(players, [](const auto& each) { return !each->playState; });
    const auto player =
        idle != players.end() ? *idle : players.emplace_back(CreateEffectPlayer(effectType, worldEffectRoot, true));
    player->FireEffectPlayer(character->Position());
}

// The callback is taken by value, so the coroutine owns it during the wait; a reference could
// dangle by then.
Routine EffectManager::CallBackAfter(float afterCallbackTime, std::function<void()> callBack) {
    co_yield YieldInstructionCache::WaitForSeconds(afterCallbackTime);
    if (callBack) callBack();
}
