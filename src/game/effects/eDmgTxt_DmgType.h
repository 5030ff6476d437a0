#pragma once

/// What a floating number or symbol means.
enum class eDmgTxt_DmgType : int { MISS = 0, ATK = 1, HEAL = 2, CRIT = 3, BLOCK = 4 };
