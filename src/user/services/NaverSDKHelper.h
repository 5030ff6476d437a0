#pragma once
#include <functional>

enum class NaverPageType : int { Home = 0, Notice = 1, Event = 2, Menu = 3, Profile = 4 };

/// The community forum. The SDK doesn't report when the forum is closed, so `onClose` is never called.
namespace NaverSDKHelper {

void OpenNaverView(NaverPageType type, std::function<void()> onClose); // opens the home page for any other value
inline void OpenNaverView(std::function<void()> onClose) { OpenNaverView(NaverPageType::Home, std::move(onClose)); }
void OpenNaverView_Article(int id, std::function<void()> onClose);

} // namespace NaverSDKHelper
