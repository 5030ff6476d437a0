#pragma once
#include "ground/data/tables/pets/PetGradeData.h"

/// What growing costs and gives: the client shows it, the server reckons with it. Some editions have flat prices, for
/// which the grade's row doesn't count.
namespace PetGrowth {

inline constexpr int MostMaterials = 5;
inline constexpr int FirstLastLevel = 60;    // of a pet that hasn't transcended yet
inline constexpr int AnyPetsMaterial = 2000; // pet groups from here on go into the transcendence of every pet

inline int LevelUpPrice(bool flat, const PetGradeData* prices, int grade, int level, int materials) {
    if (flat) return (level * 100 + grade * 400 - 100) * materials;
    return materials * (prices->pet_level_up_price + prices->pet_level_up_price_2 * (level - 1));
}

inline int SkillUpPrice(bool flat, const PetGradeData* prices, int skillLevel, int materials) {
    return (flat ? 100 : prices->pet_skill_upgrade_price) * (skillLevel + 1) * materials;
}

/// A material that has grown gives a twentieth more for each level.
inline int LevelExp(int given, int level) {
    return given + static_cast<int>(static_cast<float>(given) * static_cast<float>(level - 1) * 0.05f);
}

inline int SkillExp(int given, bool ofSameElement) {
    return ofSameElement ? static_cast<int>(static_cast<float>(given) * 1.5f) : given;
}

/// A figure of a pet that begins with one value and ends with another. A usual pet grows over all its levels, a
/// transcended one over its last four.
inline int ValueAt(int level, int lastLevel, int first, int last) {
    constexpr int transcendedLevels = 4;
    if (lastLevel <= 0) return first;
    if (lastLevel <= FirstLastLevel) return first + (last - first) * level / lastLevel;
    if (level >= lastLevel) return last;
    return first + (last - first) * (level - lastLevel + transcendedLevels) / transcendedLevels;
}

} // namespace PetGrowth
