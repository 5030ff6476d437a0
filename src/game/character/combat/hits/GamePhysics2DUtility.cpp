#include "game/character/combat/hits/GamePhysics2DUtility.h"

#include "ground/data/tables/maps/cMap.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/data/tables/skills/SkillExtraData.h"

namespace GamePhysics2DUtility {

static float Units(int hundredths) { return static_cast<float>(hundredths) * 0.01f; }

static std::vector<Rect> AreaOf(const auto& row, Vector3 position, int facing, int extraWidth) {
    const auto towards = [&](int side) {
        return CreateHitAreaRect(row.area_left, row.area_right + extraWidth, row.area_top, row.area_bottom, position,
                                 side);
    };
    if (row.areaType() == eMonsterAttackType::DUAL_SIDE_ATTACK) return {towards(facing), towards(-facing)};
    return {towards(facing)};
}

std::vector<Rect> CreateRectFromSkillData(const SkillData& skill, Vector3 position, int facing, int extraWidth) {
    return AreaOf(skill, position, facing, extraWidth);
}

std::vector<Rect> CreateRectFromAdditionalArrayData(const AdditionalArrayData& stage, Vector3 position, int facing,
                                                    int extraWidth) {
    return AreaOf(stage, position, facing, extraWidth);
}

std::vector<Rect> CreateRectFromSkillExtraData(const SkillExtraData& stages, int index, Vector3 position, int facing,
                                               int extraWidth) {
    if (index < 0 || index >= std::ssize(stages.data_array)) return {Rect{}};
    return AreaOf(stages.data_array[static_cast<size_t>(index)], position, facing, extraWidth);
}

Rect CreateHitAreaRect(int left, int right, int top, int bottom, Vector3 pivot, int facing) {
    return {pivot.x + Units(facing * left), pivot.y + Units(bottom), Units(facing * (right - left)),
            Units(top - bottom)};
}

Rect CreateMonSkillRect(int left, int right, int top, int bottom, Vector3 center) {
    return {center.x + Units(left), center.y + Units(top), Units(right - left), Units(bottom - top)};
}

Rect CreateRectFromBounds(int left, int right, int top, int bottom, Vector3 center) {
    return CreateMonSkillRect(-left, right, top, -bottom, center);
}

bool RectCollision(const Rect& rhs, const Rect& lhs) { return cMap::RectCollision(rhs, lhs); }

bool Check2DCollision(int aLayer, int dLayer, const Rect& attackBox, const Rect& hitBox) {
    return (aLayer & dLayer) && RectCollision(attackBox, hitBox);
}

} // namespace GamePhysics2DUtility
