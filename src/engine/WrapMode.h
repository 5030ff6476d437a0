#pragma once

/// What an animation does at its end.
enum class WrapMode : int {
    Once,
    Loop,
    ClampForever, // holds the last frame
};
