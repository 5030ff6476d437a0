#pragma once
#include "engine/models/ModelFile.h"

#include <map>

namespace Figures {

/// A smooth line through keys that overshoots none of them.
struct Curve {
    std::vector<float> times, values; // the times are fractions of the clip
    float At(float time) const;
};

/// A clip as it is written: a curve for each channel of a bone.
struct Motion {
    AnimationClip clip; // without tracks
    std::vector<float> times;
    std::map<int, std::map<std::string, Curve>> curves; // by node

    void SetKeys(int node, const std::string& channel, std::vector<float> values, bool mirrored);
    /// `joints` are turned even where no curve names them, so that the clip covers the layers below it.
    std::shared_ptr<AnimationClip> Bake(const std::vector<ModelFile::Node>& nodes, const std::vector<int>& joints);
};

} // namespace Figures
