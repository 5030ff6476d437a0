#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <optional>

/// Rotates a model when a finger drags over the touch item on its object. Afterwards, the model keeps its direction.
class Turntable : public Component {
public:
    float rotateSpeed = 1; // degrees per pixel

    void Take(Ref<SceneObject> newModel);
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    struct Drag {
        float x;
        Quaternion rotation;
    };
    std::optional<Drag> drag; // start of the drag
    Ref<SceneObject> model;
};
