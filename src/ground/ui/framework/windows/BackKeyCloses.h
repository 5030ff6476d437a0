#pragma once
#include "engine/Component.h"

#include <functional>

/// For a panel in front of a window or the field: while the panel is visible, it gets the back key instead of what is
/// behind it.
class BackKeyCloses : public Component {
public:
    static void AddTo(SceneObject& panel, std::function<void()> close);
    void OnEnable() override;
    void OnDisable() override;

private:
    std::function<void()> close;
    int entry = -1;
};
