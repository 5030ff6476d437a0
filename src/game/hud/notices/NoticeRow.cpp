#include "game/hud/notices/NoticeRow.h"

#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(NoticeRow);

// In pixels from the edge.
static constexpr float BelowDisplay = 150, BelowUprightDisplay = 576, AboveLowerEdge = 14, AboveUprightEdge = 32;

/// The field's chat stands there, the line to write in, and what is said in a talk.
static bool IsLowerEdgeFree() {
    const auto isNotice = [](const auto& each) {
        return each.UIType == UIControlType::COMMON_POPUP_INFOR_POPUP || each.UIType == UIControlType::LEVELUP_POPUP;
    };
    const auto isOpen = [](const UIControlType* type) { return OrvaneUIManager::CheckUIControl(type); };
    const std::initializer_list<const UIControlType*> standThere = {
        UIControlType::COMMON_TALK_UI2, UIControlType::GAME_POPUP_NPC_TALK, UIControlType::GAME_POPUP_CHATTING,
        UIControlType::PORTRAIT_CHATTING_POPUP_UI};
    return IsReading(isNotice) && std::ranges::none_of(standThere, isOpen);
}

/// A new level's card, a dungeon's goal and a boss's name stand in the middle of the field: the row goes below them.
static float BelowCards(float y) {
    const auto window = OrvaneUIManager::FindUIControlByUIView(UIControlType::LEVELUP_POPUP);
    const Ref<SceneObject> card = window ? window->Object().Find("view/background") : nullptr;
    for (const auto& each : {card, AlertStrip()}) {
        if (!each || !each->ActiveInScene()) continue;
        constexpr float margin = 24 / PixelsPerUnit;
        y = std::min(y, each->Position().y + RoomOf(*each).y * each->WorldScale().y - margin);
    }
    return y;
}

void NoticeRow::OnLateFrame() {
    const auto camera = Kit2dCamera::OfUI();
    if (!camera) return;
    const Rect screen = camera->ScreenSafeAreaExtents();
    const bool upright = camera->ShowsPortrait(); // all is larger there
    const float fromTop = (upright ? BelowUprightDisplay : BelowDisplay) / PixelsPerUnit;
    const float fromEdge = (upright ? AboveUprightEdge : AboveLowerEdge) / PixelsPerUnit;
    const Vector3 eye = camera->Object().Position(), now = Object().Position();
    const float y = IsLowerEdgeFree() ? eye.y + screen.y + fromEdge : BelowCards(eye.y + screen.Top() - fromTop);
    Object().SetPosition({eye.x, y, now.z});
}
