#pragma once

/// The lists of windows: `system` is in front of `high`, which is in front of `normal`.
enum class UIPriorType : int { high = 0, system = 1, normal = 2 };
