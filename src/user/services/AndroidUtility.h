#pragma once
#include <string>

/// The phone's permissions, and its keyboard's height.
namespace AndroidUtility {

inline constexpr const char* WRITE_EXTERNAL_STORAGE = "android.permission.WRITE_EXTERNAL_STORAGE";

bool HasPermission(const std::string& permission);
bool IsDeniedPermission(const std::string& permission); // for good
/// Asks the user, unless that is needless or refused for good; true if it is granted then.
bool RequestPermission(const std::string& permission);
inline bool RequestWriteExternalStoragePermission() { return RequestPermission(WRITE_EXTERNAL_STORAGE); }

int GetTouchKeyboardHeight(bool includeInput); // in pixels

} // namespace AndroidUtility
