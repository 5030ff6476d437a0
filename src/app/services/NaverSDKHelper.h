#pragma once
#include "engine/Pending.h"

#include <functional>

enum class NaverPageType : int { Home = 0 };

/// The community's forum.
namespace NaverSDKHelper {
inline void OpenNaverView(NaverPageType type, std::function<void()> onClose) { PENDING("the community's forum"); }
} // namespace NaverSDKHelper
