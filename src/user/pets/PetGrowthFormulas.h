#pragma once
#include "ground/data/tables/pets/PetGradeData.h"

/// The costs and effects of pet growth. The client shows them, and the server calculates with them. Some editions have
/// flat prices, which ignore the grade's row.
namespace PetGrowth {

inline constexpr int MostMaterials = 5;
inline constexpr int FirstLastLevel = 60;    // the last level before the first transcendence
inline constexpr int AnyPetsMaterial = 2000; // pets of this group and above can be used to transcend any pet

inline int LevelUpPrice(bool flat, const PetGradeData* prices, int grade, int level, int materials) {
    if (flat) return (level * 100 + grade * 400 - 100) * materials;
    return materials * (prices->pet_level_up_price + prices->pet_level_up_price_2 * (level - 1));
}

inline int SkillUpPrice(bool flat, const PetGradeData* prices, int skillLevel, int materials) {
    return (flat ? 100 : prices->pet_skill_upgrade_price) * (skillLevel + 1) * materials;
}

/// A material gives 5% more for each level above the first.
inline int LevelExp(int given, int level) {
    return given + static_cast<int>(static_cast<float>(given) * static_cast<float>(level - 1) * 0.05f);
}

inline int SkillExp(int given, bool ofSameElement) {
    return ofSameElement ? static_cast<int>(static_cast<float>(given) * 1.5f) : given;
}

/// A value that grows from `first` to `last`: over all levels for a normal pet, or over the last four levels for a
/// transcended one.
inline int ValueAt(int level, int lastLevel, int first, int last) {
    constexpr int transcendedLevels = 4;
    if (lastLevel <= 0) return first;
    if (lastLevel <= FirstLastLevel) return first + (last - first) * level / lastLevel;
    if (level >= lastLevel) return last;
    return first + (last - first) * (level - lastLevel + transcendedLevels) / transcendedLevels;
}

} // namespace PetGrowth
