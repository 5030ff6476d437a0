#pragma once

/// Errors in the id or password of an account popup.
enum class eInputPopupErrorType : int {
    NONE = 0,
    IS_EMPTY_ID = 1,
    IS_EMPTY_PW = 2,
    WRONG_PATTERN_ID = 3,
    WRONG_PATTERN_PW = 4,
    WHITE_SPACE_ID = 5,
    WHITE_SPACE_PW = 6,
    UNKNOWN = 7,
    ERROR_CONFIRM_PW = 8,
};
