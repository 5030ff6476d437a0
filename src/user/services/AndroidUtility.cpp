#include "user/services/AndroidUtility.h"

#include "engine/device/OnScreenKeyboard.h"
#include "engine/device/Permissions.h"
#include "ground/core/Debugs.h"

using enum Permissions::Answer;

bool AndroidUtility::HasPermission(const std::string& permission) {
    const auto answer = Permissions::Check(permission);
    Debugs::LogFormat("CheckPermission({0}): {1}", permission,
                      answer == Granted ? "Granted" : answer == Denied ? "Denied" : "ShouldAsk");
    return answer == Granted;
}

bool AndroidUtility::IsDeniedPermission(const std::string& permission) {
    return Permissions::Check(permission) == Denied;
}

bool AndroidUtility::RequestPermission(const std::string& permission) {
    const auto answer = Permissions::Check(permission);
    return (answer == ShouldAsk ? Permissions::Ask(permission) : answer) == Granted;
}

// `includeInput` doesn't matter, as our keyboard has no input field of its own.
int AndroidUtility::GetTouchKeyboardHeight(bool) { return OnScreenKeyboard::Height(); }
