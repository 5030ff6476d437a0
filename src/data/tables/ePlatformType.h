#pragma once

/// The ways to sign in.
enum class ePlatformType : int {
    NONE = 0,
    INPUT_LOGIN = 1,
    LINE = 2,
    FACE_BOOK = 3,
    GOOGLE_PLAY = 4,
    GAME_CENTER = 5,
    EMAIL = 6,
    POLL_WORTH = 7,
    TWITTER = 8,
    GUEST_MIGRATE = 97,
    GUEST_INPUT = 98,
    GUEST_LOGIN = 99,
    LOGIN_TXT = 100,
};
