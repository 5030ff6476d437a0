#include "game/menu/pushbar/PushBarLanes.h"

#include "engine/Lerp.h"
#include "ground/ui/widgets/popups/Unasked.h"

using enum E_PUSHBAR_ORDER_TYPE;

static constexpr int FewSlots = 10; // if the bag has this many free slots or fewer, the player is warned
static constexpr Vector2 Top{0, 0}, Right{1, 0}, Left{-1, 0};

void PushBarLanes::AddOrder(const OrderType_PushBar& order) {
    const E_PUSHBAR_ORDER_TYPE kind = order.m_eOrderType;
    const int index = order.m_OrderData.m_nIndex;
    if (kind == PARTY) {
        SkipNotification();
        if (!gameNotiDeque.empty() && gameNotiDeque.front().OrderType == PARTY) gameNotiDeque.pop_front();
        gameNotiDeque.emplace_front(order);
        return;
    }
    const bool ofBag = kind == ITEM || kind == PET;
    if (ofBag && index > FewSlots) return;
    if (const auto* shown = Showing(); shown && shown->OrderType == kind && shown->Index == index) return;

    const auto waiting = std::ranges::find(gameNotiDeque, kind, &PushBarUINotiSlotData::OrderType);
    if (ofBag && waiting != gameNotiDeque.end()) *waiting = PushBarUINotiSlotData(order);
    else if (kind == JOBLVUP && waiting != gameNotiDeque.end()) return; // the same notice is already waiting
    else if (kind == JOBLVUP) gameNotiDeque.emplace_front(order);
    else gameNotiDeque.emplace_back(order);
}

PushBarUINotiSlotData* PushBarLanes::Showing() { return notice && !notice->leaving ? &notice->data : nullptr; }

void PushBarLanes::SkipNotification() {
    if (notice) notice->data.Life = 0;
}

void PushBarLanes::EndQuestions() {
    if (const auto* shown = Showing(); shown && shown->OrderType == PARTY) SkipNotification();
    for (PushBarUINotiSlotData& each : gameNotiDeque)
        if (each.OrderType == PARTY) each.Lapse();
}

bool PushBarLanes::HasQuestion() const {
    return (notice && notice->data.OrderType == PARTY) ||
           std::ranges::count(gameNotiDeque, PARTY, &PushBarUINotiSlotData::OrderType);
}

bool PushBarLanes::IsAnswerable() const {
    return notice && !notice->leaving && notice->shownFor >= Unasked::FirstMoment;
}

bool PushBarLanes::Update(float seconds, bool isNoticesTurn) {
    const auto isOver = [](const PushBarUINotiSlotData& each) { return !each.worth.IsWorthTelling(); };
    std::erase_if(gameNotiDeque, [&](const auto& each) { return isOver(each) && each.OrderType != PARTY; });
    // A question whose time ends while it is shown or covered also becomes a note.
    if (const auto* shown = Showing(); shown && shown->OrderType == PARTY && shown->Life > 0 && isOver(*shown))
        gameNotiDeque.push_front(*shown);
    for (PushBarUINotiSlotData& each : gameNotiDeque)
        if (isOver(each)) each.Lapse();
    if (notice && isOver(notice->data)) SkipNotification();
    if (notice && isNoticesTurn) notice->shownFor += seconds;
    // A notice's time only starts when the notice has reached its place.
    if (isNoticesTurn && notice && notice->slide.from == notice->slide.to) notice->data.Life -= seconds;
    for (Broadcast& each : broadcasts) each.life -= seconds;
    if (sliding) {
        elapsedTime += seconds;
        if (elapsedTime < movingAnimationTime) return false;
    }

    const bool ended = sliding;
    if (ended) EndSlide();
    sliding = Decide(isNoticesTurn);
    elapsedTime = 0;
    return ended || sliding;
}

Vector2 PushBarLanes::PlaceOf(const Slide& slide) const {
    return Lerp(slide.from, slide.to, movingAnimationTime > 0 ? elapsedTime / movingAnimationTime : 1);
}

void PushBarLanes::EndSlide() {
    if (notice && notice->leaving) notice.reset();
    if (notice) notice->slide.from = notice->slide.to;
    std::erase_if(broadcasts, [](const Broadcast& each) { return each.leaving; });
    for (Broadcast& each : broadcasts) each.slide.from = each.slide.to;
}

bool PushBarLanes::Decide(bool isNoticesTurn) {
    if (notice && notice->data.Life <= 0) {
        notice->leaving = true;
        notice->slide.to = Right;
    } else if (isNoticesTurn && !notice && !gameNotiDeque.empty()) {
        EnterNotice();
    } else if (!broadcastingDeque.empty()) {
        EnterBroadcasts();
    } else if (!broadcasts.empty() && broadcasts.front().life <= 0) {
        RiseBroadcasts();
        broadcasts.front().leaving = true;
    } else {
        return false;
    }
    return true;
}

void PushBarLanes::EnterNotice() {
    if (!broadcasts.empty() && broadcasts.front().slide.to == Top) {
        broadcasts.front().leaving = true;
        broadcasts.front().slide.to = Left;
    }
    notice = {std::move(gameNotiDeque.front()), {Right, Top}};
    gameNotiDeque.pop_front();
}

void PushBarLanes::EnterBroadcasts() {
    const float first = broadcasts.empty() ? 1 : broadcasts.back().slide.to.y + 1;
    if (first < Places) {
        for (float i = 0; first + i < Places && !broadcastingDeque.empty(); i++) EnterBroadcast(Places + i, first + i);
        return;
    }
    RiseBroadcasts();
    broadcasts.front().leaving = broadcasts.front().slide.to.y < (notice ? 1 : 0);
    EnterBroadcast(Places, Places - 1);
}

void PushBarLanes::EnterBroadcast(float from, float to) {
    broadcasts.push_back({std::move(broadcastingDeque.front()), broadcastingSlotLife, {{0, from}, {0, to}}});
    broadcastingDeque.pop_front();
}

void PushBarLanes::RiseBroadcasts() {
    for (Broadcast& each : broadcasts) each.slide.to.y -= 1;
}
