/*
 * Shows a long list through a window by keeping views only for the entries in sight. Changes to
 * the list, the size or the scroll position set flags: ReIndex renews numbers and row limits when
 * the length is next needed, and OnLateFrame then places the views. Views that leave the window go
 * to a pool for their class, where Bind looks before it copies a template. OnFrame moves the start
 * of the window, curRangeFrom, by following the touch or by coasting after it. Init and the
 * templates must come before entries are shown.
 */
#include "ground/ui/framework/layout/RTScrollableArea.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Lerp.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/draw/ClipRect.h"
#include "ground/core/Debugs.h"
#include "ground/ui/util/GameObjectUtils.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

#include <cfloat>

COMPONENT(RTScrollableArea);
COMPONENT(RTScrollableAreaUIItem);

using GameObjectUtils::SafeGetComponent;

static float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }

void RTScrollableAreaUIItem::NameFields(Fields& f) {
    f("doScaleTween", doScaleTween);
    f.Event("onClick", onClick);
}

// Its collider blocks touches for the scroll area, unless there is a Kit2dUIItem that passes them on.
void RTScrollableAreaUIItem::OnWake() { SafeGetComponent<Kit2dUIItem>(&Object()); }

void RTScrollableAreaUIItem::OnFrame() {
    if (!doScaleTween) return;
    elapsedTime += Clock::DeltaTime();
    const float s = isPressed ? 0.9f : 1;
    if (Object().LocalScale().x != s)
        Object().SetLocalScale(Lerp(Object().LocalScale(), {s, s, 1}, elapsedTime / 0.3f));
}

// Views are reused, so one that is hidden while pressed must not come back shrunken.
void RTScrollableAreaUIItem::OnDisable() {
    isPressed = false;
    Object().SetLocalScale({1, 1, 1});
}

void RTScrollableArea::NameFields(Fields& f) {
    f("scrollDirection", scrollDirection);
    f("defaultRangePos", defaultRangePos);
    f("slotAnchor", slotAnchor);
    f("columnCount", columnCount);
    InPixels(f, "maskMargin", maskMargin);
    InPixels(f, "firstMaskOffset", firstMaskOffset);
    InPixels(f, "SecondMaskOffset", SecondMaskOffset);
    InPixels(f, "clickThreshold", clickThreshold);
    f("restoreTime", restoreTime);
    InPixels(f, "drag", drag);
}

void RTScrollableArea::Init(EventHandler handler) {
    eventHandler = std::move(handler);
    // Replaces values from the template that cannot work: Coast divides by restoreTime, and
    // without drag the list would not slow down.
    if (drag <= 0) drag = 1;
    if (restoreTime <= 0) restoreTime = 0.5f;
    columnCount = std::max(1, columnCount);
    curSpeed = 0;
    curRangeFrom = FLT_MAX; // not scrolled yet
    needReIndex = true;
}

void RTScrollableArea::SetSettings(ScrollDirection direction, RangePos rangePos, int columns) {
    scrollDirection = direction;
    defaultRangePos = rangePos;
    columnCount = std::max(1, columns);
    needReIndex = needUpdateSlotPos = true;
}

// The key is the class of the template object itself, which has to equal the SlotType of the data
// it shows. The reference must not be null.
void RTScrollableArea::AddSlotTemplate(Ref<RTScrollableAreaSlot> slotTemplate) {
    slotTemplateDic.try_emplace(*slotTemplate->Type().info, slotTemplate);
}

void RTScrollableArea::OnRectTransformRefreshed(IRectTransform& rt) {
    const bool down = scrollDirection == ScrollDirection::Down;
    // Has to be read before VisibleLength changes, as Value depends on it. With contents of 100
    // and a window of 40, the end is at 60; if the window grows to 50, SetValue(1) moves the start
    // to 50. FLT_MAX is excluded because Value would clamp that mark to 1.
    const bool isAtEnd = (Range() > 0 ? Value() : DefaultValue()) == 1 && curRangeFrom != FLT_MAX;
    VisibleLength = down ? rt.Size.y : rt.Size.x;
    VisibleWidth = down ? rt.Size.x : rt.Size.y;
    if (isAtEnd) SetValue(1);
    needUpdateSlotPos = true;

    BoxCollider& box = *SafeGetComponent<BoxCollider>(&Object());
    box.center = {0, 0, box.center.z};
    box.size = {rt.Size.x, rt.Size.y, box.size.z};
    ClipRect& clip = *SafeGetComponent<ClipRect>(&Object());
    const float more = firstMaskOffset + SecondMaskOffset, shift = (SecondMaskOffset - firstMaskOffset) / 2;
    clip.center = down ? Vector2{0, shift} : Vector2{shift, 0};
    clip.size = rt.Size + (down ? Vector2{2 * maskMargin, more} : Vector2{more, 2 * maskMargin});
}

// Entries.

int RTScrollableArea::AlignData::ScrollIndex() {
    // Called for its side effect: it renumbers the entries if a change is still pending.
    if (owner) owner->ContentsLength();
    return owner ? scrollIndex : -1;
}

// An index out of range is clamped, so 9 in a list of three appends. The view appears with the
// next OnLateFrame, not during this call.
RTScrollableArea::ISlotReference RTScrollableArea::Insert(int index, std::shared_ptr<ISlotData> slotData,
                                                          float length) {
    if (!bufferChange) SaveInfoBeforeChange();
    const auto entry = std::make_shared<AlignData>();
    entry->owner = this;
    entry->slotData = std::move(slotData);
    entry->slotLength = length;
    alignDataList.insert(alignDataList.begin() + std::clamp(index, 0, Count()), entry);
    Changed();
    return entry;
}

void RTScrollableArea::Remove(const ISlotReference& handle) {
    const ISlotReference entry = handle; // a copy, as the caller's handle may be destroyed with its view
    // Ignores empty handles, entries of other areas and entries that were already removed.
    if (!entry || entry->owner != this) return;
    if (!bufferChange) SaveInfoBeforeChange();
    // The entry stays in showing without a view until UpdateSlotPos drops it.
    Release(*entry);
    entry->owner = nullptr;
    std::erase(alignDataList, entry);
    Changed();
}

// The list is emptied before the views are released, so code that OnHide calls already sees an
// empty list. The handles stay valid, but their ScrollIndex is -1.
void RTScrollableArea::Clear() {
    for (const auto& each : std::exchange(alignDataList, {})) {
        Release(*each);
        each->owner = nullptr;
    }
    Changed();
}

// The handle must not be null. The scroll start stays where it is; if it is now beyond the end of
// a list that can still scroll, Coast brings it back.
void RTScrollableArea::ModifySlotLength(const ISlotReference& handle, float length) {
    handle->slotLength = length;
    needUpdateSlotPos = true;
    ReIndex();
}

// Insert and Remove do not save while the flag is set, so EndBufferChange compares with the state
// before the first change. EndBufferChange does nothing without a preceding call of this.
void RTScrollableArea::BeginBufferChange() {
    bufferChange = true;
    SaveInfoBeforeChange();
}

void RTScrollableArea::EndBufferChange() {
    if (std::exchange(bufferChange, false)) SyncChangedList();
}

// Has to run before alignDataList changes, since ContentsLength may reindex the list.
void RTScrollableArea::SaveInfoBeforeChange() {
    prevContentsLength = ContentsLength();
    prevValue = Value();
}

void RTScrollableArea::Changed() {
    needUpdateSlotPos = needReIndex = true;
    if (!bufferChange) SyncChangedList();
}

// The last entry of a row determines the row's length.
void RTScrollableArea::ReIndex() {
    // Cleared first, so that a change made by a callback below marks the index as outdated again.
    needReIndex = false;
    contetnsLength = 0;
    const auto columns = static_cast<size_t>(std::max(1, columnCount));
    std::vector<ISlotReference> moved;
    for (size_t i = 0; i < alignDataList.size(); i++) {
        AlignData& entry = *alignDataList[i];
        // With 3 columns and 8 entries, entry 4 is in the row that ends with 5, and entry 7 in the
        // short row that ends with 7 itself.
        const size_t last = std::min(i - i % columns + columns, alignDataList.size()) - 1;
        entry.rowStart = contetnsLength;
        entry.rowEnd = contetnsLength + alignDataList[last]->slotLength;
        if (i == last) contetnsLength = entry.rowEnd;
        const int index = static_cast<int>(i);
        // Views are told only after the loop, because their callbacks may change the list. The
        // view is tested again there, as an earlier callback may have released it.
        if (std::exchange(entry.scrollIndex, index) != index && entry.usingSlot) moved.push_back(alignDataList[i]);
    }
    for (const auto& each : moved)
        if (each->usingSlot) each->usingSlot->OnScrollIndexChanged(each->scrollIndex);
}

void RTScrollableArea::SyncChangedList() {
    CancelTap();
    if (Range() <= 0) return;
    // Contents that fitted before start at the default position. Otherwise only a list at rest at
    // one of its ends is kept there: with a window of 40 and contents growing from 100 to 120, the
    // start moves from 60 to 80. A start that is now past the end is left to Coast.
    if (VisibleLength >= prevContentsLength) SetValue(DefaultValue());
    else if (!isTouching && IsRangeInContents() && curSpeed == 0 && (prevValue == 0 || prevValue == 1))
        SetValue(prevValue);
}

float RTScrollableArea::ContentsLength() {
    if (needReIndex) ReIndex();
    return contetnsLength;
}

float RTScrollableArea::Value() { return Range() > 0 ? Clamp01(curRangeFrom / Range()) : 0; }

void RTScrollableArea::SetValue(float value) {
    if (Range() > 0) SetCurRangeFrom(Clamp01(value) * Range());
}

void RTScrollableArea::SetCurRangeFrom(float start) {
    if (std::exchange(curRangeFrom, start) != start) needUpdateSlotPos = true;
}

// Views.

void RTScrollableArea::OnLateFrame() {
    // The flag is cleared first, so a change made by OnShow or OnHide leads to another update in
    // the next frame.
    if (std::exchange(needUpdateSlotPos, false)) UpdateSlotPos();
}

void RTScrollableArea::UpdateSlotPos() {
    const float defaultStart = Range() * DefaultValue();
    if (Range() > 0 && curRangeFrom == FLT_MAX) curRangeFrom = defaultStart; // contents that fitted before no longer do
    // For contents that fit, the start is zero or negative. With contents of 30 in a window of 40
    // and RangePos::Middle, it is -5, which leaves 5 free at both ends.
    const float from = Range() > 0 ? curRangeFrom : defaultStart, to = from + VisibleLength;
    // Releasing comes before binding, so that views which just left the window can serve the
    // entries that enter it.
    for (size_t i = 0; i < showing.size(); i++)
        if (showing[i]->rowEnd < from || showing[i]->rowStart > to) Release(*showing[i]);
    std::erase_if(showing, [](const auto& each) { return !each->usingSlot; });

    const bool down = scrollDirection == ScrollDirection::Down;
    const Vector2 across = down ? Vector2{1, 0} : Vector2{0, -1};
    // The top left corner of the window in both directions; columns run to the right in a list
    // that goes down, and rows run down in one that goes right.
    const Vector2 corner = (MainAxis() * VisibleLength + across * VisibleWidth) / -2;
    const int columns = std::max(1, columnCount);
    const float width = VisibleWidth / static_cast<float>(columns);
    // A binary search, which needs row ends that never decrease, so lengths must not be negative.
    // Range has already brought the row limits up to date.
    const auto first = std::ranges::partition_point(alignDataList, [&](auto& each) { return each->rowEnd < from; });
    for (auto i = static_cast<size_t>(first - alignDataList.begin()); i < alignDataList.size(); i++) {
        // A copy of the pointer, as OnShow may change the list while the entry is in use.
        const ISlotReference entry = alignDataList[i];
        if (entry->rowStart > to) break;
        if (!entry->usingSlot) Bind(entry);
        if (!entry->usingSlot) continue;
        const Vector2 cell = down ? Vector2{width, entry->slotLength} : Vector2{entry->slotLength, width};
        // The sum up to the columns gives the cell's top left corner. Subtracting the TopLeft
        // offset leads to its centre, and the slotAnchor offset from there to the wanted point.
        MoveLocally(entry->usingSlot->Object(),
                    corner + MainAxis() * (entry->rowStart - from) +
                        across * (width * static_cast<float>(entry->scrollIndex % columns)) +
                        AnchorOffset(slotAnchor, cell) - AnchorOffset(RectPos::TopLeft, cell));
    }
}

void RTScrollableArea::Bind(const ISlotReference& entry) {
    const std::type_index type = entry->slotData->SlotType();
    auto& free = slotInstanceDic[type];
    Ref<RTScrollableAreaSlot> view;
    // Skips pooled references that have become null; the view that is taken leaves the pool too.
    for (; !view && !free.empty(); free.pop_front()) view = free.front();
    if (!view) {
        const auto known = slotTemplateDic.find(type);
        if (known == slotTemplateDic.end()) return Debugs::LogError("No slot template for ", type.name());
        view = Instantiate(known->second, &Object());
        view->Object().SetLayerOfTree(Object().layer);
        if (eventHandler) eventHandler(ScrollEvent::OnNewSlot, view);
    }
    // Set before the callbacks, so that GetSlot already finds the view in OnShow.
    entry->usingSlot = view;
    showing.push_back(entry);
    view->Object().SetActive(true);
    view->OnShow(entry->scrollIndex, entry->slotData);
}

// Taking the view out of the entry first makes a second call harmless, even from OnHide.
void RTScrollableArea::Release(AlignData& entry) {
    const Ref<RTScrollableAreaSlot> view = std::exchange(entry.usingSlot, nullptr);
    if (!view) return;
    slotInstanceDic[*view->Type().info].push_back(view);
    view->Object().SetActive(false);
    view->OnHide();
}

// Touches.

void RTScrollableArea::OnEnable() {
    IRectTransformEventListener::OnEnable();
    uiItem = SafeGetComponent<Kit2dUIItem>(&Object());
    uiItem->registerPressFromChildren = true;
    uiItem->OnDown.Add(this, &RTScrollableArea::OnPress);
    uiItem->OnRelease.Add(this, &RTScrollableArea::OnRelease);
}

void RTScrollableArea::OnDisable() {
    if (uiItem) {
        uiItem->OnDown.RemoveOwner(this);
        uiItem->OnRelease.RemoveOwner(this);
    }
    StopTouch();
}

// The touch in the area's own scale, so that a drag moves the contents as far as the finger: at a
// scale of 0.5, 3 becomes 6. Only differences between such points are used, so the area's position
// does not matter.
Vector2 RTScrollableArea::TouchPos() const {
    const Vector3 at = uiItem->TouchPos(), scale = Object().WorldScale();
    return scale.x != 0 && scale.y != 0 ? Vector2{at.x / scale.x, at.y / scale.y} : Vector2{};
}

void RTScrollableArea::OnPress() {
    isTouching = true;
    doTouchMoving = Range() > 0;
    basisTouchPos = prevTouchPos = TouchPos();
    basisPosInContents = curRangeFrom;
    curSpeed = 0;

    // Where colliders overlap, the one with the smallest depth gets the press. Parts without an
    // enabled collider cannot be hit.
    pressedUIItem = nullptr;
    float nearest = INFINITY;
    for (const auto& each : Object().GetAllInChildren<RTScrollableAreaUIItem>()) {
        const Ref<BoxCollider> box = each->Object().Get<BoxCollider>();
        const auto depth = box && box->Enabled() ? box->DepthAt(uiItem->TouchPos().XY()) : std::nullopt;
        if (depth && *depth < nearest) {
            nearest = *depth;
            pressedUIItem = each;
        }
    }
    if (pressedUIItem) pressedUIItem->OnDown();
}

void RTScrollableArea::CancelTap() {
    if (const auto item = std::exchange(pressedUIItem, nullptr)) item->OnUp();
}

// Keeps curSpeed, from which Coast continues, and restarts the clock of the spring effect.
void RTScrollableArea::StopTouch() {
    CancelTap();
    isTouching = doTouchMoving = false;
    elapsedTime = 0;
}

void RTScrollableArea::OnRelease() {
    const bool tapped = pressedUIItem && uiItem->Touch().phase != Touch::Phase::Canceled &&
                        (TouchPos() - basisTouchPos).Length() <= clickThreshold;
    // Kept because StopTouch clears pressedUIItem. The click comes last, when the touch state is
    // already settled, as its handler may change the list.
    const Ref<RTScrollableAreaUIItem> item = pressedUIItem;
    StopTouch();
    if (tapped) item->OnClick();
}

void RTScrollableArea::OnFrame() {
    if (isTouching) FollowTouch();
    else if (Range() > 0 && curRangeFrom != FLT_MAX) Coast();
}

void RTScrollableArea::FollowTouch() {
    const Vector2 at = TouchPos(), way = at - basisTouchPos;
    // Once the finger has strayed too far, the tap is lost for the rest of the touch, even if the
    // finger returns.
    if (way.Length() > clickThreshold) {
        CancelTap();
        Kit2dUIManager::Instance()->ClearPressesBelow(*uiItem);
    }
    if (!doTouchMoving || Range() <= 0) return;
    // A quarter of the way to the measured speed per frame, which smooths out jitter. A finger
    // going up 2 units in 0.02 seconds in a downward list measures 100, so the speed goes from 0
    // to 25 and then to 43.75. A frame without duration is skipped, and its movement counts in the
    // next one.
    if (const float seconds = Clock::DeltaTime(); seconds > 0)
        curSpeed += (-Dot(at - std::exchange(prevTouchPos, at), MainAxis()) / seconds - curSpeed) * 0.25f;
    // Computed from where the touch began, so errors do not add up. It may pass the ends; Coast
    // pulls it back after the release.
    SetCurRangeFrom(basisPosInContents - Dot(way, MainAxis()));
}

void RTScrollableArea::Coast() {
    const float seconds = Clock::DeltaTime();
    if (!IsRangeInContents()) {
        elapsedTime += seconds;
        curSpeed = 0; // otherwise it would continue to scroll afterwards
        return SetCurRangeFrom(Lerp(curRangeFrom, std::clamp(curRangeFrom, 0.f, Range()), elapsedTime / restoreTime));
    }
    const float next = curRangeFrom + curSpeed * seconds, stop = std::clamp(next, 0.f, Range());
    // Hitting an end stops the list. Otherwise drag lowers the speed without reversing it: with a
    // drag of 100, 0.1 seconds turn 50 into 40, and -5 into 0.
    curSpeed = next != stop ? 0 : std::copysign(std::max(0.f, std::fabs(curSpeed) - drag * seconds), curSpeed);
    SetCurRangeFrom(stop);
}
