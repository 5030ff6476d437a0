#pragma once
#include "engine/SceneObject.h"

/// Puts a copy of another template below its object, for example of a model, which templates can't contain directly.
class Prop : public Component {
public:
    Ref<SceneObject> original;
    void NameFields(Fields& f) override;
    void OnWake() override;
};
