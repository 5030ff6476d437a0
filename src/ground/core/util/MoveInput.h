#pragma once

/// The direction in which a character is steered.
enum class HORIZONTALINPUT : int { NONE = 0, LEFT = -1, RIGHT = 1 };
enum class VERTICALINPUT : int { NONE = 0, UP = 1, DOWN = -1 };
