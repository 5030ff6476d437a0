#pragma once
#include "engine/Component.h"

#include <array>
#include <memory>

class Camera;
class RenderTexture;

/// While it is enabled, it blurs what its object's camera has drawn.
class BlurEffect : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Blur();
    Ref<Camera> camera;
    std::array<std::shared_ptr<RenderTexture>, 3> halvings;
};
