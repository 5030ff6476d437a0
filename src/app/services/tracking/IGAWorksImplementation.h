#pragma once
#include <string_view>

/// The second analytics service. This build reports nothing to it.
namespace IGAWorksImplementation {

inline void FirstTimeExperience([[maybe_unused]] std::string_view name) {}
inline void Retention([[maybe_unused]] std::string_view name) {}
inline void Buy([[maybe_unused]] std::string_view name) {}

} // namespace IGAWorksImplementation
