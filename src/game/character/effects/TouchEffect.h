#pragma once
#include "ground/core/Singleton.h"

/// Sparks where a touch begins, while a window is open.
class TouchEffect : public SingletonGameObject<TouchEffect> {
public:
    void OnWake() override;

private:
    void OnTouchEvent(float x, float y);
    void Cleanup();
    Ref<SceneObject> touch_list[4]; // taken in turns
    size_t touch_cnt = 0;
};
