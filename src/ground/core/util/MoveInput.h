#pragma once

/// Where a character is steered to.
enum class HORIZONTALINPUT : int { NONE = 0, LEFT = -1, RIGHT = 1 };
enum class VERTICALINPUT : int { NONE = 0, UP = 1, DOWN = -1 };
