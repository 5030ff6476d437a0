/*
 * Defines the attachment positions and finds them by enum value. The lookup falls back to Root,
 * and the bone name lookup relies on that.
 */
#include "ground/data/tables/sets/EffectGroupPositionType.h"

#define ROW(name, type, description, bone) \
    {{static_cast<int>(eEffectGroupPositionType::type), description}, bone, eEffectGroupPositionType::type},
DEFINE_ENUM_WITH(EffectGroupPositionType, EFFECT_GROUP_POSITIONS, ROW)
#undef ROW

const EffectGroupPositionType* EffectGroupPositionType::GetEffectGroupPositionType(eEffectGroupPositionType type) {
    const int key = static_cast<int>(type);
    // The key is tested first, so a value such as 9, which has no row, gives Root instead of a
    // failed lookup.
    return ContainsKey(key) ? GetBaseByKey(key) : Root;
}

const std::string& EffectGroupPositionType::GetBoneName(eEffectGroupPositionType type) {
    // Needs no null check, since an unknown type has already become Root, whose bone is "ROOT".
    return GetEffectGroupPositionType(type)->boneName;
}
