#pragma once
#include "engine/Component.h"

#include <functional>

/// For an opened list: a touch anywhere else closes the list, and also has its normal effect there.
class TouchBesideCloses : public Component {
public:
    /// A touch on `opener` is ignored, as the opener closes the list itself.
    static void AddTo(SceneObject& list, const Ref<SceneObject>& opener, std::function<void()> close);
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnTouch(float x, float y);
    Ref<SceneObject> opener;
    std::function<void()> close;
};
