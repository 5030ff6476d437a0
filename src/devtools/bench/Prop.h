#pragma once
#include "engine/SceneObject.h"

/// Puts a copy of another template below its object, such as a model, which can't stand in a template itself.
class Prop : public Component {
public:
    Ref<SceneObject> original;
    void NameFields(Fields& f) override;
    void OnWake() override;
};
