/*
 * Stacks rows downwards on a paper sprite. The cursor m_fDrawY starts at 0 in StartDraw and gets
 * more negative with each DrawLineY, so its absolute value is the height used so far. A layout
 * then ends with EndDraw, which centres the rows on a paper of fixed size, or with EndDynamicDraw,
 * which resizes the paper to the rows. Positions are in scene units but sliced papers are measured
 * in pixels, hence the conversions by PixelsPerUnit.
 */
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

static void SetLocalY(SceneObject& object, float y) {
    object.SetLocalPosition({object.LocalPosition().x, y, object.LocalPosition().z});
}

void OrvaneUIControl::MoveByPixels(SceneObject& object, float x, float y) {
    object.SetLocalPosition(object.LocalPosition() + Vector3{x / PixelsPerUnit, y / PixelsPerUnit, 0});
}

void OrvaneUIControl::StartDraw(const Kit2dSprite& paper, SceneObject& container) {
    m_fDrawY = 0;
    SetLocalY(container, paper.GetBounds().extents.y);
}

// fHalfSpace is in pixels even if bIsSceneUnit is set. With the cursor at 0, a height of 2 units
// and a space worth 1 unit, the cursor ends at -3, and the target's y is 0 for TOP, -2 for CENTER
// and -3 for BOTTOM. With bRecordOnly, the space is used up but the target isn't touched.
void OrvaneUIControl::DrawLineY(Ref<SceneObject> target, float fHeight, float fHalfSpace, bool bIsSceneUnit,
                                bool bRecordOnly, E_DRAW_Y_POSITION ePosition) {
    using enum E_DRAW_Y_POSITION;
    if (ePosition < TOP || ePosition > BOTTOM) return;
    const float height = bIsSceneUnit ? fHeight : fHeight / PixelsPerUnit;
    const float top = m_fDrawY;
    m_fDrawY -= fHalfSpace / PixelsPerUnit + height;
    if (!bRecordOnly)
        SetLocalY(*target, ePosition == TOP ? top : ePosition == CENTER ? m_fDrawY + height / 2 : m_fDrawY);
}

void OrvaneUIControl::EndDraw(const Kit2dSprite& paper, SceneObject& container) {
    // Moves the rows down by half the unused height. On a paper 10 units high with 6 units of
    // rows, the container goes from 5 to 3, leaving 2 units free at both ends.
    SetLocalY(container, container.LocalPosition().y - (paper.GetBounds().Size().y + m_fDrawY) / 2);
}

void OrvaneUIControl::EndDynamicDraw(Kit2dSlicedSprite& paper, SceneObject& panel, float fDefaultSize) {
    SetDynamicPaper(paper, fDefaultSize);
    // Must come after the resize, as it reads the new height.
    CenterLineup(paper, panel);
}

void OrvaneUIControl::SetDynamicPaper(Kit2dSlicedSprite& paper, float fDefaultSize) {
    paper.SetDimensions({paper.Dimensions().x, std::abs((m_fDrawY + m_fRecordY) * PixelsPerUnit) + fDefaultSize});
}

void OrvaneUIControl::CenterLineup(const Kit2dSlicedSprite& paper, SceneObject& panel) {
    MoveByPixels(panel, 0, paper.Dimensions().y / 2);
}

void OrvaneUIControl::MixPanel(SceneObject& previous, const Kit2dSlicedSprite& previousPaper, SceneObject& next,
                               const Kit2dSlicedSprite& nextPaper, float fSpace) {
    // Each panel moves by half of the other's width plus half the space. With widths of 400 and
    // 200 and a space of 20, they move by -110 and +210. Centred papers that started at the same x
    // then have a gap of 20, and the pair as a whole is centred.
    MoveByPixels(previous, -(nextPaper.Dimensions().x + fSpace) / 2, 0);
    MoveByPixels(next, (previousPaper.Dimensions().x + fSpace) / 2, 0);
}

void OrvaneUIControl::ExtrudePanel(float fValue, Kit2dSlicedSprite& targetPaper, Kit2dSlicedSprite& rootPaper,
                                   SceneObject& targetPanel) {
    for (Kit2dSlicedSprite* paper : {&targetPaper, &rootPaper})
        paper->SetDimensions({paper->Dimensions().x, paper->Dimensions().y + fValue});
    // A centred paper grows by half of fValue at both ends, so this keeps its top edge in place.
    MoveByPixels(targetPanel, 0, -fValue / 2);
}

void OrvaneUIControl::ExtrudePanel_Move(float fValue, SceneObject& rootPanel, SceneObject& underPanel) {
    MoveByPixels(rootPanel, 0, fValue / 2);
    MoveByPixels(underPanel, 0, -fValue * 2);
}
