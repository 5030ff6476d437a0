#pragma once
#include "engine/models/ModelFile.h"

#include <map>

namespace Figures {

/// A smooth curve through its keys that never overshoots them.
struct Curve {
    std::vector<float> times, values; // the times are fractions of the clip
    float At(float time) const;
};

/// A clip as described in the .figure file: a curve for each channel of a bone.
struct Motion {
    AnimationClip clip; // has no tracks: Bake adds them to a copy
    std::vector<float> times;
    std::map<int, std::map<std::string, Curve>> curves; // by node

    void SetKeys(int node, const std::string& channel, std::vector<float> values, bool mirrored);
    /// `joints` get a rotation even without a curve, and the first one also a position, so that the clip overrides the
    /// layers below it.
    std::shared_ptr<AnimationClip> Bake(const std::vector<ModelFile::Node>& nodes, const std::vector<int>& joints);
};

} // namespace Figures
