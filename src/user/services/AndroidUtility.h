#pragma once
#include <string>

/// The phone's permissions and the height of its keyboard.
namespace AndroidUtility {

inline constexpr const char* WRITE_EXTERNAL_STORAGE = "android.permission.WRITE_EXTERNAL_STORAGE";

bool HasPermission(const std::string& permission);
bool IsDeniedPermission(const std::string& permission); // whether the user has denied it permanently
/// Asks the user, unless the permission is already granted or permanently denied. Returns whether it is granted.
bool RequestPermission(const std::string& permission);
inline bool RequestWriteExternalStoragePermission() { return RequestPermission(WRITE_EXTERNAL_STORAGE); }

int GetTouchKeyboardHeight(bool includeInput); // in pixels

} // namespace AndroidUtility
