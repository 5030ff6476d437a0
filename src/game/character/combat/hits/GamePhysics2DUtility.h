#pragma once
#include "engine/Vector.h"

#include <vector>

struct AdditionalArrayData;
struct SkillData;
struct SkillExtraData;

/// Hit areas. Edges are given in hundredths of a world unit; the rects are in world units and may have negative sizes.
namespace GamePhysics2DUtility {

/// The areas are mirrored if the character faces left, and are on both sides if the area's type says so. `extraWidth`
/// makes them longer.
std::vector<Rect> CreateRectFromSkillData(const SkillData& skill, Vector3 position, int facingDirection,
                                          int extraWidth = 0);
std::vector<Rect> CreateRectFromAdditionalArrayData(const AdditionalArrayData& stage, Vector3 position,
                                                    int facingDirection, int extraWidth = 0);
/// Returns an empty rect at the origin if the index is beyond the last stage.
std::vector<Rect> CreateRectFromSkillExtraData(const SkillExtraData& stages, int index, Vector3 position,
                                               int facingDirection, int extraWidth = 0);

Rect CreateHitAreaRect(int left, int right, int top, int bottom, Vector3 leftBottmPivot, int facingDirection);
// the edges are signed coordinates
Rect CreateMonSkillRect(int left, int right, int top, int bottom, Vector3 centerPos);
// the edges are distances from the centre
Rect CreateRectFromBounds(int left, int right, int top, int bottom, Vector3 centerPos);

bool RectCollision(const Rect& rhs, const Rect& lhs);
bool Check2DCollision(int aLayer, int dLayer, const Rect& attackBox, const Rect& hitBox); // the layers are masks
inline float SqrDistance(float x1, float y1, float x2, float y2) {
    return (x2 - x1) * (x2 - x1) + (y2 - y1) * (y2 - y1);
}

} // namespace GamePhysics2DUtility
