#pragma once
#include "ground/core/Singleton.h"

/// A camera with depth, which the field doesn't use: it switches itself off.
class PerspectiveCamera : public SingletonGameObject<PerspectiveCamera> {
public:
    Ref<SceneObject> targetCharacter;
    void OnStart() override { Object().SetActive(false); }
};
