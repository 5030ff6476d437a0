#pragma once
#include "engine/Component.h"

#include <functional>

/// On a list that has been opened: a touch anywhere else closes it, and still does what it does there.
class TouchBesideCloses : public Component {
public:
    /// The opener closes it by itself.
    static void AddTo(SceneObject& list, const Ref<SceneObject>& opener, std::function<void()> close);
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnTouch(float x, float y);
    Ref<SceneObject> opener;
    std::function<void()> close;
};
