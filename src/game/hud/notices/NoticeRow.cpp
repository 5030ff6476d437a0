#include "game/hud/notices/NoticeRow.h"

#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(NoticeRow);

// In pixels from the edge.
static constexpr float BelowDisplay = 150, BelowUprightDisplay = 590, AboveLowerEdge = 14;

/// The field's chat stands there, and what is said in a talk.
static bool IsLowerEdgeFree() {
    const auto isNotice = [](const auto& each) { return each.UIType == UIControlType::COMMON_POPUP_INFOR_POPUP; };
    return IsReading(isNotice) && !OrvaneUIManager::CheckUIControl(UIControlType::COMMON_TALK_UI2) &&
           !OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_NPC_TALK);
}

void NoticeRow::OnLateFrame() {
    const auto camera = Kit2dCamera::OfUI();
    if (!camera) return;
    const Rect screen = camera->ScreenSafeAreaExtents();
    const float fromTop = (camera->ShowsPortrait() ? BelowUprightDisplay : BelowDisplay) / PixelsPerUnit;
    const float y = IsLowerEdgeFree() ? screen.y + AboveLowerEdge / PixelsPerUnit : screen.Top() - fromTop;
    const Vector3 eye = camera->Object().Position(), now = Object().Position();
    Object().SetPosition({eye.x, eye.y + y, now.z});
}
