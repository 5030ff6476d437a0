#pragma once
#include "ground/core/Singleton.h"

/// A perspective camera that the field doesn't use, so it switches itself off.
class PerspectiveCamera : public SingletonGameObject<PerspectiveCamera> {
public:
    Ref<SceneObject> targetCharacter;
    void OnStart() override { Object().SetActive(false); }
};
