#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "engine/draw/ClipRect.h"
#include "ground/ui/util/GameObjectUtils.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollbar.h"

COMPONENT(Kit2dUIScrollableArea);

static constexpr float SwipeThreshold = 8 / PixelsPerUnit, WheelStep = 48 / PixelsPerUnit;
static constexpr float PullPastEnd = 0.4f;            // as a fraction of the finger's movement
static constexpr float Friction = 4, SpringBack = 14; // decay rates per second
static constexpr float RestSpeed = 1, RestDistance = 0.02f;

static float ToValue(float part) { return part > 0 ? std::fmin(part, 1.f) : 0; } // NaN becomes 0

void Kit2dUIScrollableArea::NameFields(Fields& f) {
    InPixels(f, "size", size);
    InPixels(f, "contentLength", contentLength);
    InPixels(f, "visibleAreaLength", visibleAreaLength);
    f("contentContainer", contentContainer);
    f.Optional("m_trReverseContainer", m_trReverseContainer);
    f.Optional("scrollBar", scrollBar);
    f.Optional("backgroundUIItem", backgroundUIItem);
    f("scrollAxes", scrollAxes);
    f("allowSwipeScrolling", allowSwipeScrolling);
    f("allowScrollWheel", allowScrollWheel);
    f("ignoreForcedTouchRelease", ignoreForcedTouchRelease);
    f.Event("OnScroll", OnScroll);
}

void Kit2dUIScrollableArea::OnWake() {
    if (size != Vector2{}) SetSize(size);
    if (!backgroundUIItem) backgroundUIItem = Object().Get<Kit2dUIItem>();
    if (backgroundUIItem) backgroundUIItem->registerPressFromChildren = true;
    if (scrollBar) scrollBar->OnScroll.Add(this, [this](auto bar) { SetValue(bar->Value()); });
    UpdateBar();
}

void Kit2dUIScrollableArea::SetSize(Vector2 units) {
    using GameObjectUtils::SafeGetComponent;
    size = units;
    SafeGetComponent<Kit2dUIItem>(&Object());
    SafeGetComponent<BoxCollider>(&Object())->size = {size.x, size.y, 0};

    // The window is a node between the area and its content, so that frames and scroll bars aren't clipped.
    Ref<SceneObject> window = Object().Find("Window");
    if (!window) {
        window = SceneObject::Create("Window", &Object());
        window->layer = Object().layer;
        (m_trReverseContainer ? m_trReverseContainer : contentContainer)->SetParent(window, false);
    }
    const Vector2 edge = scrollAxes == Axes::YAxis ? Vector2{0, size.y / 2} : Vector2{-size.x / 2, 0};
    window->SetLocalPosition({edge.x, edge.y, 0});
    const Ref<ClipRect> clip = SafeGetComponent<ClipRect>(window);
    clip->center = edge * -1;
    clip->size = size;
    SetVisibleAreaLength(scrollAxes == Axes::YAxis ? size.y : size.x);
}

void Kit2dUIScrollableArea::OnEnable() {
    if (backgroundUIItem) {
        backgroundUIItem->OnDown.Add(this, &Kit2dUIScrollableArea::BackgroundButtonDown);
        backgroundUIItem->OnRelease.Add(this, &Kit2dUIScrollableArea::BackgroundButtonRelease);
    }
    if (const auto input = Kit2dUIManager::Instance()) {
        input->OnInputUpdate.Add(this, &Kit2dUIScrollableArea::FollowFinger);
        input->OnScrollWheelChange.Add(this, &Kit2dUIScrollableArea::TurnWheel);
    }
}

void Kit2dUIScrollableArea::OnDisable() {
    if (backgroundUIItem) {
        backgroundUIItem->OnDown.RemoveOwner(this);
        backgroundUIItem->OnRelease.RemoveOwner(this);
    }
    if (const auto input = Kit2dUIManager::Instance__NoCreate()) {
        input->OnInputUpdate.RemoveOwner(this);
        input->OnScrollWheelChange.RemoveOwner(this);
    }
    StopTouch();
}

// Value.

float Kit2dUIScrollableArea::Value() const { return ToValue(percent); }

void Kit2dUIScrollableArea::SetValue(float value) {
    value = ToValue(value);
    if (std::exchange(percent, value) != value) {
        OnScroll(this);
        if (!ignoreForcedTouchRelease) StopTouch();
    }
    SetScrollPercentWithoutEvent(percent);
}

void Kit2dUIScrollableArea::SetScrollPercentWithoutEvent(float newScrollPercent) {
    percent = ToValue(newScrollPercent);
    UpdateBar();
    MoveContent(Range() * percent);
}

void Kit2dUIScrollableArea::ChangeLengths(float content, float visible) {
    const float scrolled = Range() * Value();
    contentLength = content;
    visibleAreaLength = visible;
    SetValue(Range() > 0 ? scrolled / Range() : 0);
    if (ignoreForcedTouchRelease && isSwipeScrollingInProgress) ScrollTo(std::clamp(pulledOffset, 0.f, Range()));
}

void Kit2dUIScrollableArea::UpdateBar() {
    if (!scrollBar) return;
    scrollBar->SetShownPart(Range() > 0 ? visibleAreaLength / contentLength : 1);
    scrollBar->SetScrollPercentWithoutEvent(percent);
}

float Kit2dUIScrollableArea::Offset() const {
    const Vector3 at = contentContainer->LocalPosition();
    return scrollAxes == Axes::YAxis ? at.y : -at.x;
}

void Kit2dUIScrollableArea::MoveContent(float offset) {
    if (!contentContainer) return;
    Vector3 at = contentContainer->LocalPosition();
    if (scrollAxes == Axes::YAxis) at.y = offset;
    else at.x = -offset;
    contentContainer->SetLocalPosition(at);
}

// Swiping.

void Kit2dUIScrollableArea::ScrollTo(float offset) {
    MoveContent(offset);
    const float value = Range() > 0 ? ToValue(offset / Range()) : 0;
    if (std::exchange(percent, value) == value) return;
    UpdateBar();
    OnScroll(this);
}

float Kit2dUIScrollableArea::FingerOffset() const {
    const Vector3 finger = backgroundUIItem->TouchPos(), scale = Object().WorldScale();
    const float offset = scrollAxes == Axes::YAxis ? finger.y / scale.y : -finger.x / scale.x;
    return std::isfinite(offset) ? offset : 0;
}

void Kit2dUIScrollableArea::StopTouch() {
    if (isSwipeScrollingInProgress) coasting = true; // it may have been pulled beyond an end
    isBackgroundButtonDown = isSwipeScrollingInProgress = false;
    swipeCurrVelocity = 0;
}

void Kit2dUIScrollableArea::BackgroundButtonDown() {
    if (!allowSwipeScrolling || Range() <= 0) return;
    // Touching a moving list only stops it.
    const bool running = ScrollSpeed() > 10 * RestSpeed;
    isBackgroundButtonDown = true;
    isSwipeScrollingInProgress = running;
    coasting = false;
    swipeCurrVelocity = 0;
    pressFingerOffset = lastFingerOffset = FingerOffset();
    pulledOffset = Offset();
    if (running) Kit2dUIManager::Instance()->ClearPressesBelow(*backgroundUIItem);
}

void Kit2dUIScrollableArea::FollowFinger() {
    if (!isBackgroundButtonDown) return;
    const float finger = FingerOffset();
    if (!isSwipeScrollingInProgress) {
        if (std::fabs(finger - pressFingerOffset) <= SwipeThreshold) return;
        isSwipeScrollingInProgress = true;
        Kit2dUIManager::Instance()->ClearPressesBelow(*backgroundUIItem);
    }
    const float way = finger - std::exchange(lastFingerOffset, finger), seconds = Clock::UnscaledDeltaTime();
    if (seconds > 0) swipeCurrVelocity += (way / seconds - swipeCurrVelocity) * std::fmin(1.f, seconds * 25);
    pulledOffset += way;
    const float inside = std::clamp(pulledOffset, 0.f, Range());
    ScrollTo(inside + (pulledOffset - inside) * PullPastEnd);
}

void Kit2dUIScrollableArea::BackgroundButtonRelease() {
    if (!allowSwipeScrolling) return;
    coasting = coasting || isBackgroundButtonDown;
    isBackgroundButtonDown = isSwipeScrollingInProgress = false;
    OnScrollRelease();
}

void Kit2dUIScrollableArea::OnFrame() {
    if (coasting && !isBackgroundButtonDown) Coast();
}

void Kit2dUIScrollableArea::Coast() {
    const float seconds = Clock::UnscaledDeltaTime(), offset = Offset(), inside = std::clamp(offset, 0.f, Range());
    if (offset != inside) {
        const float past = (offset - inside) * std::exp(-SpringBack * seconds);
        swipeCurrVelocity = 0;
        coasting = std::fabs(past) > RestDistance;
        return ScrollTo(coasting ? inside + past : inside);
    }
    const float next = offset + swipeCurrVelocity * seconds, stop = std::clamp(next, 0.f, Range());
    swipeCurrVelocity *= std::exp(-Friction * seconds);
    coasting = next == stop && ScrollSpeed() > RestSpeed;
    if (!coasting) swipeCurrVelocity = 0;
    ScrollTo(stop);
}

void Kit2dUIScrollableArea::TurnWheel(float notches) {
    if (!allowScrollWheel || Range() <= 0) return;
    const Ref<BoxCollider> under = Kit2dUIManager::ColliderAt(Input::WheelTurn().position);
    if (under && under->Object().GetInParents<Kit2dUIScrollableArea>() == this)
        SetValue(Value() - notches * WheelStep / Range());
}

// Rows.

// Also sets the layer: otherwise a row that was created or pooled elsewhere might not be drawn by this window's
// cameras.
void Kit2dUIScrollableArea::TakeIn(const Ref<SceneObject>& row, bool keepPlace) {
    row->SetParent(contentContainer, keepPlace);
    row->SetLayerOfTree(contentContainer->layer);
}

void Kit2dUIScrollableArea::PlaceRow(const Ref<SceneObject>& row, Axes axes, float distance) {
    row->SetPosition(contentContainer->Matrix().Point(axes == Axes::YAxis ? Vector3{0, -distance} : Vector3{distance}));
}

void Kit2dUIScrollableArea::ShiftReverseContainer() {
    if (!m_trReverseContainer || Range() <= 0) return;
    const Vector3 at = m_trReverseContainer->LocalPosition();
    m_trReverseContainer->SetLocalPosition({at.x, -Range(), at.z});
}

void Kit2dUIScrollableArea::AddScrollItem(Ref<SceneObject> row, Axes axes, float addSize, float space, bool bReverse) {
    TakeIn(row);
    PlaceRow(row, axes, bReverse ? -contentLength : contentLength);
    SetContentLength(contentLength + addSize + space);
    if (bReverse && axes == Axes::YAxis) ShiftReverseContainer();
    m_ScrollItemList.push_back({row, {addSize, addSize}, space});
}

void Kit2dUIScrollableArea::AddScrollItem(IScrollableItem& scrollableItem) {
    const ScrollableItemInfo info = scrollableItem.GetScrollableItemInfo();
    AddScrollItem(info.transform, info.axes, info.size, info.space, info.IsReverse);
}

void Kit2dUIScrollableArea::AddScrollItem_Old(Ref<SceneObject> row, Axes axes, float addSize, float space) {
    row->SetLayerOfTree(contentContainer->layer);
    PlaceRow(row, axes, contentLength);
    SetContentLength(contentLength + addSize + space);
    m_ScrollItemList.push_back({row, {addSize, addSize}, space});
}

void Kit2dUIScrollableArea::AddScrollItem(Ref<SceneObject> cell, Axes axes, Vector2 addSize, int itemNo,
                                          float lineSpace, int widthCount, float widthSpace) {
    widthCount = std::max(1, widthCount);
    const auto column = static_cast<float>(itemNo % widthCount), line = static_cast<float>(itemNo / widthCount);
    const float pitch = addSize.x + widthSpace;
    TakeIn(cell);
    if (axes == Axes::YAxis) cell->SetLocalPosition({pitch * column, -(addSize.y + lineSpace) * line});
    else cell->SetLocalPosition({pitch * line - widthSpace, -(addSize.y + widthSpace) * column});
    if (column == 0) SetContentLength(contentLength + (axes == Axes::YAxis ? addSize.y + lineSpace : addSize.x));
}

static void LiftBy(const Ref<SceneObject>& object, float by) {
    if (object) object->SetLocalPosition(object->LocalPosition() + Vector3{0, by});
}

void Kit2dUIScrollableArea::AddScrollItem_Chat(Ref<SceneObject> line, Axes axes, float fAddSize, float fSpace) {
    TakeIn(line, true);
    if (axes != Axes::YAxis) return;
    const float step = fAddSize + fSpace, rangeBefore = Range();
    for (const ScrollItem& each : m_ScrollItemList) LiftBy(each.itemTR, step);
    line->SetLocalPosition({0, fAddSize, 0});
    m_ScrollItemList.push_back({line, {fAddSize, fAddSize}, fSpace});
    contentLength += step;
    ShiftReverseContainer();
    LiftBy(contentContainer, Range() - rangeBefore);
    UpdateBar();
}

void Kit2dUIScrollableArea::RemoveScrollItem(const Ref<SceneObject>& row) {
    const auto found = std::ranges::find(m_ScrollItemList, row, &ScrollItem::itemTR);
    if (scrollAxes != Axes::YAxis || found == m_ScrollItemList.end()) return;
    const float step = found->itemSize.y + found->addSpace;
    for (auto later = m_ScrollItemList.erase(found); later != m_ScrollItemList.end(); ++later)
        LiftBy(later->itemTR, step);
    SetContentLength(contentLength - step);
}

void Kit2dUIScrollableArea::InitializeNormalScrollArea() {
    m_ScrollItemList.clear();
    SetContentLength(0);
}

void Kit2dUIScrollableArea::Init() {
    InitializeNormalScrollArea();
    if (m_trReverseContainer) m_trReverseContainer->SetLocalPosition({});
}

void Kit2dUIScrollableArea::AddNormalScrollItem(Ref<SceneObject> row, Vector2 addSize, float lineSpace,
                                                bool isRefresh) {
    m_ScrollItemList.push_back({row, addSize, lineSpace});
    TakeIn(row);
    row->SetLocalPosition({});
    if (isRefresh) RefreshNormalScrollArea();
}

void Kit2dUIScrollableArea::RefreshNormalScrollArea() {
    float offset = 0;
    for (const ScrollItem& each : m_ScrollItemList) {
        if (!each.itemTR) continue;
        PlaceRow(each.itemTR, scrollAxes, offset);
        offset += (scrollAxes == Axes::YAxis ? each.itemSize.y : each.itemSize.x) + each.addSpace;
    }
    SetContentLength(offset);
}

void Kit2dUIScrollableArea::KeepScrollBarAfterRefresh(Ref<Kit2dUIScrollableArea> scrollArea,
                                                      const std::function<void()>& RefreshAction) {
    const float scrolled = scrollArea->Range() * scrollArea->Value();
    if (RefreshAction) RefreshAction();
    if (scrollArea && scrollArea->scrollBar && scrollArea->Range() > 0)
        scrollArea->SetValue(scrolled / scrollArea->Range());
}

void Kit2dUIScrollableArea::CarryTo(Kit2dUIScrollableArea& TargetArea) {
    if (&TargetArea == this) return;
    TargetArea.Init();
    for (const ScrollItem& each : m_ScrollItemList)
        if (each.itemTR) TargetArea.AddScrollItem_Chat(each.itemTR, Axes::YAxis, each.itemSize.y, each.addSpace);
    Init();
}
