#pragma once
#include "engine/Pending.h"
#include "engine/SceneObject.h"

/// Remembers how one particle system was made, so that it can be scaled from there.
class ParticleHandle {
public:
    /// One for each system of the object and its active children.
    static std::vector<ParticleHandle> AllBelow(const Ref<SceneObject>& root) {
        return PENDING("scaling particles", std::vector<ParticleHandle>());
    }
    void SetSize(float weight) { PENDING("scaling particles"); }
};
