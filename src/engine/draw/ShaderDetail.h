#pragma once
#include "engine/PerRun.h"

/// The highest level of detail that shaders may use.
namespace ShaderDetail {
inline constexpr int Plain = 250, WithRims = 260; // WithRims: models have outlines and smooth edges
inline PerRun<int> Maximum{WithRims};
} // namespace ShaderDetail
