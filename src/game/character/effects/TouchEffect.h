#pragma once
#include "ground/core/Singleton.h"

/// Shows sparks where the player taps, while a window is open.
class TouchEffect : public SingletonGameObject<TouchEffect> {
public:
    void OnWake() override;

private:
    void OnTouchEvent(float x, float y);
    void Cleanup();
    Ref<SceneObject> touch_list[4]; // used one after another
    size_t touch_cnt = 0;
};
