#pragma once

#include <map>

#include "engine/SceneObject.h"

class Animation;
class ModelPrefabConfig;
class MonsterAI;
enum class eEffectGroupPositionType : int;

/// A monster's model, and the objects to which effects and UI are attached.
struct MonsterPrefabValues {
    Ref<SceneObject> modelRoot, uiRoot, effectRoot, sfxRoot;
    Ref<SceneObject> modelGO;
    Ref<Animation> modelAnimation;
    Ref<ModelPrefabConfig> modelConfig;

    void Init(Ref<SceneObject> modelTemplate);
    /// Shows or hides the monster after waitTime. Cancels any earlier change that is still waiting.
    void SetCharActive(MonsterAI& monAI, bool value, float waitTime);
    void DoCharActive(MonsterAI& monAI, bool value) const;
    void ClearRoutine(MonsterAI& monAI);
    Ref<SceneObject> GetEffectRoot(eEffectGroupPositionType type) const; // null if the model has none

private:
    Routine charActiveRoutine;
    std::map<eEffectGroupPositionType, Ref<SceneObject>> modelEffectRootDic;
};
