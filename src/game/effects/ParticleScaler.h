#pragma once
#include "engine/Component.h"

/// Keeps the particles below its object at the object's scale.
class ParticleScaler : public Component {
public:
    void OnStart() override;
};
