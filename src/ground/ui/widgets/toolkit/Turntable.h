#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <optional>

/// On a touch item: a finger that drags over it turns a model, which stays as it is left.
class Turntable : public Component {
public:
    float rotateSpeed = 1; // degrees a pixel

    void Take(Ref<SceneObject> newModel);
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    struct Drag {
        float x;
        Quaternion rotation;
    };
    std::optional<Drag> drag; // as it began
    Ref<SceneObject> model;
};
