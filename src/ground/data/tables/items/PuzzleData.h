#pragma once
#include "ground/data/db/Record.h"

#include <array>

/// The kind of equipment that a socket piece fits.
enum class ePuzzleType : int { NONE = 0, WEAPON = 1, EQUIP = 2, ACCESSORY = 3 };

/// A socket piece at a certain level, and the options that it can get.
struct PuzzleData {
    struct OptionInfo {
        int OptionIndex; // id of an option; 0: none
        int OptionProdId;
        int OptionRandValueMin, OptionRandValueMax;
    };

    int PuzzleId, PuzzleGroupId, puzzleType, puzzle_name_id;
    int PuzzleLevel; // 0: the level of a piece when it is found
    std::array<OptionInfo, 3> OptionInfos;
    int puzzle_icon;
    NAMED_COLUMNS(
        "puzzle_id, puzzle_group, puzzle_type, puzzle_name_id, puzzle_level, "
        "option_index_1, option_prob_id_1, option_rand_value_min_1, option_rand_value_max_1, "
        "option_index_2, option_prob_id_2, option_rand_value_min_2, option_rand_value_max_2, "
        "option_index_3, option_prob_id_3, option_rand_value_min_3, option_rand_value_max_3, puzzle_icon",
        PuzzleId, PuzzleGroupId, puzzleType, puzzle_name_id, PuzzleLevel, OptionInfos[0].OptionIndex,
        OptionInfos[0].OptionProdId, OptionInfos[0].OptionRandValueMin, OptionInfos[0].OptionRandValueMax,
        OptionInfos[1].OptionIndex, OptionInfos[1].OptionProdId, OptionInfos[1].OptionRandValueMin,
        OptionInfos[1].OptionRandValueMax, OptionInfos[2].OptionIndex, OptionInfos[2].OptionProdId,
        OptionInfos[2].OptionRandValueMin, OptionInfos[2].OptionRandValueMax, puzzle_icon)

    ePuzzleType PuzzleType() const { return ePuzzleType(puzzleType); }
};
