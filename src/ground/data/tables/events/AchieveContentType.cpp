/*
 * Defines the content types from the header's list and supplies one shared fallback object for
 * unknown keys.
 */
#include "ground/data/tables/events/AchieveContentType.h"

DEFINE_ENUM(AchieveContentType, ACHIEVE_CONTENT_TYPES)

const AchieveContentType* AchieveContentType::GetType(int key) {
    static const AchieveContentType none{0, "없음", eAchieveCategoryType::None};
    const AchieveContentType* type = GetBaseByKey(key);
    return type ? type : &none;
}
