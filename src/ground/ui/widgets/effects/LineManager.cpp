/*
 * Draws a line between two points with pooled sprites, either as one stretched sprite or as a row
 * of arrows. DrawLine returns the pieces it took, and DestroyLine gives one back to the pool. Both
 * must get the same custom key, because the pool's key is made of it and the kind stored in the
 * piece.
 */
#include "ground/ui/widgets/effects/LineManager.h"

#include "engine/Pixels.h"
#include "ground/data/bundles/AssetBundleGroupName.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"

#include <numbers>

namespace {

constexpr float degreesPerRadian = 180 / std::numbers::pi_v<float>;
// Indexed by E_LINE_TYPE.
constexpr const char* lineSprites[] = {"c_window_142", "c_window_129", "c_window_143", "c_window_206", "c_window_205"};

// Looks up the template each time, as it may have been downloaded meanwhile.
Ref<CommonPoolObject> TakePiece(const std::string& kind, const std::string& key, Ref<SceneObject> holder, Vector3 at,
                                float degrees) {
    const auto bundles = BundlePatchManager::Instance();
    const auto original = bundles->ResourcesLoad<CommonPoolObject>(AssetBundleGroupName::PublicUI, "sprite" + kind);
    const auto piece = SlotPoolManager::Instance()->GetInstance(original, key + kind);
    if (!piece) return nullptr;
    piece->m_strKey = kind;
    if (holder) {
        piece->Object().SetParent(holder, false);
        piece->Object().SetLayerOfTree(holder->layer);
    }
    // A pooled piece may come from another line, so its place and rotation are set each time.
    piece->Object().SetLocalPosition(at);
    piece->Object().SetLocalRotation(Quaternion::Euler(0, 0, degrees));
    return piece;
}

} // namespace

std::vector<Ref<CommonPoolObject>> LineManager::DrawLine(E_LINE_TYPE eType, Vector3 StartPos, Vector3 EndPos,
                                                         Ref<SceneObject> trHolder, E_LINE_OPTION eOption,
                                                         int nDimenstionY, const std::string& strCustomKey,
                                                         float fCustomAngle, float fOptionSpace, float fArrowSpace) {
    const Vector3 back = StartPos - EndPos;
    const float pixels = std::hypot(back.x, back.y) * PixelsPerUnit;
    // `back` points from the end to the start, so half a turn is added. A line straight up gives
    // -90 + 180 = 90.
    const float degrees = std::atan2(back.y, back.x) * degreesPerRadian + 180;
    const Vector3 forward{0, 0, eType == E_LINE_TYPE::E_LINE_SKILL_GREEN ? -1.f : 0.f};
    const auto line = TakePiece("Line", strCustomKey, trHolder, StartPos + forward, degrees);
    if (!line || !line->spriteSliced) return {};
    // An unknown type keeps the sprite that the piece already has. A negative one becomes a huge
    // size_t and fails the check too.
    if (const auto type = static_cast<size_t>(eType); type < std::size(lineSprites))
        line->spriteSliced->SetSprite(lineSprites[type]);
    line->spriteSliced->SetDimensions({pixels, static_cast<float>(nDimenstionY)});

    std::vector pieces{line};
    if (eOption != E_LINE_OPTION::E_LINE_OPTION_ARROW_ONLY) return pieces;
    // The hidden line stays in the result, so that the caller can give it back with the arrows.
    line->Object().SetActive(false);
    // The lower limits here and below keep the divisor at 1.5 or more, even if both spaces are 0.
    const float angle = degrees + fCustomAngle, spacing = std::max(fOptionSpace, 0.5f);
    const Vector3 step = Vector3{std::cos(angle / degreesPerRadian), std::sin(angle / degreesPerRadian), 0} * spacing;
    // With 100 pixels, a spacing of 1 and an arrow space of 9, this is 9, and arrows stand at
    // steps 1 to 8. A short line gets none.
    const int count = static_cast<int>(pixels / (spacing + std::max(fArrowSpace, 1.f))) - 1;
    for (int i = 1; i < count; ++i)
        pieces.push_back(TakePiece("Arrow", strCustomKey, trHolder, StartPos + step * i - Vector3{0, 0, 0.01f}, angle));
    return pieces;
}

void LineManager::DestroyLine(Ref<CommonPoolObject> objTarget, const std::string& strCustomKey) {
    // An arrow that couldn't be taken is null in DrawLine's result, so null is accepted here.
    if (objTarget) SlotPoolManager::Instance()->RemoveInstance(objTarget, strCustomKey + objTarget->m_strKey);
}
