#include "game/hud/notices/NoticeRow.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(NoticeRow);
COMPONENT(ClearOfNotices);

static PerRun<std::vector<const ClearOfNotices*>> shownCards;

bool ClearOfNotices::HoldNews() {
    constexpr float seenIn = 10; // seconds after which the player has seen a button
    return std::ranges::any_of(*shownCards, [](const auto* each) {
        return !each->isButton || Clock::Time() < each->since + seenIn;
    });
}
std::optional<Rect> ClearOfNotices::Button() {
    const auto button = std::ranges::find_if(*shownCards, &ClearOfNotices::isButton);
    return button == shownCards->end() ? std::nullopt : std::optional((*button)->Place());
}
float ClearOfNotices::PastButton(float left) {
    constexpr float gap = 8 / PixelsPerUnit;
    const auto button = IsUpright() ? std::nullopt : Button();
    return button ? std::max(0.f, button->Right() + gap - left) : 0;
}
void ClearOfNotices::NameFields(Fields& f) { f("isButton", isButton); }
void ClearOfNotices::OnEnable() {
    since = Clock::Time();
    shownCards->push_back(this);
}
void ClearOfNotices::OnDisable() { std::erase(*shownCards, this); }
Rect ClearOfNotices::Place() const { return Placed(RoomOf(Object()), Object().Matrix()); }

// Distances from the edge, in pixels.
static constexpr float BelowDisplay = 150, BelowUprightDisplay = 576, AboveLowerEdge = 14, AboveUprightEdge = 32;

/// True while a window is open, unless the lower edge shows the chat, a text input or a dialog.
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

/// Moves a line down until it doesn't cover any object marked with ClearOfNotices.
static float BelowCards(float y) {
    constexpr float reach = 24 / PixelsPerUnit; // half the line's height plus the gap
    std::vector<Rect> cards;
    for (const ClearOfNotices* each : *shownCards) cards.push_back(each->Place());
    std::ranges::sort(cards, std::greater(), &Rect::Top);
    for (const Rect& card : cards)
        if (y - reach < card.Top() && y + reach > card.y) y = card.y - reach;
    return y;
}

void NoticeRow::OnLateFrame() {
    const auto camera = Kit2dCamera::OfUI();
    if (!camera) return;
    const Rect screen = camera->ScreenSafeAreaExtents();
    const bool upright = camera->ShowsPortrait(); // everything is larger in portrait
    const float fromTop = (upright ? BelowUprightDisplay * camera->TabletShare() : BelowDisplay) / PixelsPerUnit;
    const float fromEdge = (upright ? AboveUprightEdge : AboveLowerEdge) / PixelsPerUnit;
    const Vector3 eye = camera->Object().Position(), now = Object().Position();
    const float y = IsLowerEdgeFree() ? eye.y + screen.y + fromEdge : BelowCards(eye.y + screen.Top() - fromTop);
    Object().SetPosition({eye.x, y, now.z});
}
