#pragma once

/// The lists that windows are in: `system` lies in front of `high`, and that in front of `normal`.
enum class UIPriorType : int { high = 0, system = 1, normal = 2 };
