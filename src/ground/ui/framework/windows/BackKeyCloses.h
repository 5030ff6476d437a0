#pragma once
#include "engine/Component.h"

#include <functional>

/// On a panel that lies over a window or over the field: while it is shown, the back key goes to it, not to what is
/// behind.
class BackKeyCloses : public Component {
public:
    static void AddTo(SceneObject& panel, std::function<void()> close);
    void OnEnable() override;
    void OnDisable() override;

private:
    std::function<void()> close;
    int entry = -1;
};
