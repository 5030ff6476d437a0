/*
 * Opens the forum either at a kind of page or at one article by its id, with a callback for
 * closing in both cases.
 */
#pragma once
#include "engine/Pending.h"

#include <functional>

enum class NaverPageType : int { Home = 0, Notice = 1, Event = 2, Menu = 3, Profile = 4 };

/// The community's forum.
namespace NaverSDKHelper {
inline void OpenNaverView(NaverPageType type, std::function<void()> onClose) { PENDING("the community's forum"); }
inline void OpenNaverView_Article(int id, std::function<void()> onClose) { PENDING("the community's forum"); }
} // namespace NaverSDKHelper
