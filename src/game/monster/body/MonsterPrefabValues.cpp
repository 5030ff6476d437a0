/*
 * Attaches a monster's model below modelRoot and shows or hides it together with its UI and
 * effects. Init must come first, as it finds the animation, the configuration and the effect
 * positions that are used later. SetCharActive is the way in for changes: it acts at once or
 * leaves a coroutine waiting, and a new call replaces one that is still waiting.
 */
#include "game/monster/body/MonsterPrefabValues.h"

#include "engine/Template.h"
#include "game/character/model/components/ModelPrefabConfig.h"
#include "game/character/player/CharacterUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/body/MonsterAnimation.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"

void MonsterPrefabValues::Init(Ref<SceneObject> modelTemplate) {
    // A model that already exists is kept, whatever the template. Without a template an empty
    // object takes its place, so the steps below have something to work on.
    if (!modelGO) modelGO = modelTemplate ? Instantiate(modelTemplate, modelRoot) : SceneObject::Create("", modelRoot);
    modelGO->SetLocalPosition({});
    modelGO->SetLocalRotation({});
    modelGO->SetLocalScale({1, 1, 1});
    CustomUtils::SetLayerRecursively("3DObjects", modelGO);
    modelAnimation = modelGO->Get<Animation>();
    modelConfig = modelGO->Get<ModelPrefabConfig>();
    if (!modelConfig) Debugs::LogErrorFormat("몬스터({0}) prefabConfig 설정이 되어 있지 않습니다!!!", modelGO->name);
    modelEffectRootDic = EffectGroupDataManager::GetEffectTransDic(modelGO);
}

static Routine CharActiveAfter(Ref<MonsterAI> monAI, bool value, float seconds) {
    co_yield CoroutineManager::Wait(seconds);
    // Calls DoCharActive directly, because SetCharActive would begin by removing this very
    // coroutine.
    monAI->prefabDatas.DoCharActive(*monAI, value);
}

void MonsterPrefabValues::SetCharActive(MonsterAI& monAI, bool value, float waitTime) {
    ClearRoutine(monAI);
    if (waitTime <= 0) return DoCharActive(monAI, value);
    charActiveRoutine = CoroutineManager::Instance()->AddCoroutine(&monAI, CharActiveAfter(&monAI, value, waitTime));
}

void MonsterPrefabValues::ClearRoutine(MonsterAI& monAI) {
    if (charActiveRoutine) CoroutineManager::Instance()->RemoveCoroutine(&monAI, std::exchange(charActiveRoutine, {}));
}

void MonsterPrefabValues::DoCharActive(MonsterAI& monAI, bool value) const {
    modelRoot->SetActive(value);
    // The UI is set up again each time the monster is shown, before it is switched on.
    if (value) monAI.charUIManager->Init(Ref(&monAI));
    monAI.charUIManager->SetState(value);
    effectRoot->SetActive(value);
    if (value) monAI.monsterAnimation->PlayIdleAnimation(1);
    else monAI.monsterAnimation->StopAllAnimations();
}

Ref<SceneObject> MonsterPrefabValues::GetEffectRoot(eEffectGroupPositionType type) const {
    const auto found = modelEffectRootDic.find(type);
    return found == modelEffectRootDic.end() ? nullptr : found->second;
}
