#pragma once
#include "ground/core/Singleton.h"

/// An unused perspective camera, which switches itself off. The field uses StageMapCamera.
class PerspectiveCamera : public SingletonGameObject<PerspectiveCamera> {
public:
    Ref<SceneObject> targetCharacter;
    void OnStart() override { Object().SetActive(false); }
};
