/*
 * Shows a long list with only the views that fit the visible area and one more line, and binds
 * them to other rows as the list scrolls. Scrolling, a new count, rotation and a changed area
 * length all lead to Refresh, which repeats UpdateListGraphics until no further update is
 * requested. cachedContentItems holds the views in use, the first of which shows row
 * firstCachedItem. Unbind hides a view and adds it to unusedContentItems, from which Bind takes it
 * for another row.
 */
#include "ground/ui/widgets/lists/WrapContent.h"

#include "engine/Numbers.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(WrapContent);

void WrapContent::NameFields(Fields& f) {
    f.Optional("scrollableArea", scrollableArea);
    f.Optional("container", container);
    f.Optional("content", content);
    InPixels(f, "distance", distance);
    f("columnLimit", columnLimit);
    InPixels(f, "uprightDistance", uprightDistance);
    f("uprightColumns", uprightColumns);
    InPixels(f, "padding", padding);
}

// Not only in OnWake, as the window wakes first and may fill the list immediately.
void WrapContent::SetUp() {
    if (std::exchange(isSetUp, true)) return;
    if (!scrollableArea) scrollableArea = Object().GetInParents<Kit2dUIScrollableArea>();
    if (!content) content = scrollableArea->contentContainer;
    if (scrollableArea->Size() != Vector2{}) scrollableArea->SetSize(scrollableArea->Size());
    for (int i = 0; i < content->ChildCount(); i++) Unbind(content->Child(i));
}

void WrapContent::OnEnable() {
    scrollableArea->OnScroll.Add(this, [this](auto) { Refresh(); });
    scrollableArea->OnScrollRelease.Add(this, [this] {
        // Calls a copy, because the callback may replace onRelease while it runs, for example by
        // calling ToHelper.
        if (const auto tell = onRelease) tell();
    });
    // A disabled list gets no scroll events, so it catches up here.
    if (maxCount > 0) Refresh();
}

void WrapContent::OnDisable() {
    // Still null if the list was never set up and its template names no area.
    if (!scrollableArea) return;
    scrollableArea->OnScroll.RemoveOwner(this);
    scrollableArea->OnScrollRelease.RemoveOwner(this);
}

// Rotating the screen changes the positions and the length of an open list.
void WrapContent::OnLateFrame() {
    const bool upright = uprightDistance != Vector2{} && IsUpright();
    if (upright != standsUpright || scrollableArea->VisibleAreaLength() != filledLength) Refresh();
}

bool WrapContent::IsVertical() const { return scrollableArea->scrollAxes == Axes::YAxis; }

// With a content length of 400 and a visible length of 200, the end is 200, so a position of 210
// is outside. With a content length of 100 the end is -100, and even the resting position 0 counts
// as outside. Horizontal content moves towards negative x, hence the changed sign.
bool WrapContent::IsOutOfArea() const {
    const float end = scrollableArea->ContentLength() - scrollableArea->VisibleAreaLength();
    return (IsVertical() ? content->LocalPosition().y : -content->LocalPosition().x) > end;
}

void WrapContent::ResetPosition() {
    SetUp();
    scrollableArea->SetValue(0);
}

// Refreshes first, so that the copies for the visible area exist. The result is in the order of
// the children, which scrolling makes different from the order of the rows.
std::vector<Ref<SceneObject>> WrapContent::Views() {
    Refresh();
    std::vector<Ref<SceneObject>> all;
    for (int i = 0; i < content->ChildCount(); i++) all.push_back(content->Child(i));
    return all;
}

// Views that keep their row aren't filled again. If the contents have changed too, the caller must
// also call Repaint, as the helper's SetData does.
void WrapContent::SetMaxCount(int count) {
    if (count < maxCount) DoubleTap::OnRowsMovedUp(scrollableArea->Object());
    maxCount = std::max(0, count);
    Refresh();
}

void WrapContent::Repaint() {
    for (size_t i = 0; i < cachedContentItems.size(); i++)
        if (onUpdateItem && cachedContentItems[i])
            onUpdateItem(cachedContentItems[i], firstCachedItem + static_cast<int>(i));
}

// The update scrolls and fills views, which may call this function again.
void WrapContent::Refresh() {
    SetUp();
    updateAgain = true;
    if (std::exchange(updating, true)) return;
    // Resets the flag even when a callback throws; otherwise every later Refresh would return
    // without updating.
    const struct Done {
        bool& flag;
        ~Done() { flag = false; }
    } done{updating};
    while (std::exchange(updateAgain, false)) UpdateListGraphics();
}

// Moves the frame instead of the cells, so CellOf adds no padding when there is a container. For a
// vertical list with a visible length of 400, a padding of 50 and three columns 100 apart, the
// frame goes to (-100, 150).
void WrapContent::ApplyPadding() {
    if (!container) return;
    const float lead = scrollableArea->VisibleAreaLength() / 2 - padding;
    const float half = static_cast<float>(Columns() - 1) / 2;
    container->SetLocalPosition(IsVertical() ? Vector3{-Distance().x * half, lead}
                                             : Vector3{-lead, Distance().y * half});
}

Vector3 WrapContent::CellOf(int index) const {
    auto column = static_cast<float>(index % Columns()), line = static_cast<float>(index / Columns());
    const float lead = container ? 0 : padding;
    if (!container) {
        column -= static_cast<float>(Columns() - 1) / 2;
        line += 0.5f;
    }
    return IsVertical() ? Vector3{Distance().x * column, -Distance().y * line - lead}
                        : Vector3{Distance().x * line + lead, -Distance().y * column};
}

// Counts views in use as well as unused ones. Without a first child there is nothing to copy, and
// the list stays empty.
void WrapContent::AddViews(int needed) {
    while (content->ChildCount() > 0 && content->ChildCount() < needed) Unbind(Instantiate(content->Child(0), content));
}

// Needs at least one unused view. A null view is returned too and takes its place in the row
// order, so that the following views still match their indices.
Ref<SceneObject> WrapContent::Bind(int index) {
    const Ref<SceneObject> view = unusedContentItems.front();
    unusedContentItems.erase(unusedContentItems.begin());
    if (!view) return view;
    view->name = (index < 10 ? "0" : "") + std::to_string(index);
    view->SetLocalPosition(CellOf(index) + Vector3{0, 0, view->LocalPosition().z});
    view->SetActive(true); // before filling it, so that it is awake
    if (onUpdateItem) onUpdateItem(view, index);
    return view;
}

void WrapContent::Unbind(const Ref<SceneObject>& view) {
    if (!view) return;
    view->SetActive(false);
    unusedContentItems.push_back(view);
}

void WrapContent::UpdateListGraphics() {
    const bool upright = uprightDistance != Vector2{} && IsUpright();
    // Views get their position only in Bind, so after a rotation all of them must be bound again
    // with the new distance and columns.
    if (std::exchange(standsUpright, upright) != upright)
        for (; !cachedContentItems.empty(); cachedContentItems.pop_back()) Unbind(cachedContentItems.back());
    Kit2dUIScrollableArea& area = *scrollableArea;
    const float pitch = IsVertical() ? Distance().y : Distance().x, visible = area.VisibleAreaLength();
    filledLength = visible;
    // The divisions below need a positive distance.
    if (pitch <= 0) return;
    ApplyPadding();

    const float lead = container ? 0 : padding;
    // Rounds up to whole lines: 7 rows in 3 columns need 3 lines, which with a pitch of 40 and a
    // padding of 10 are 140 long.
    const float wanted = pitch * static_cast<float>((maxCount + Columns() - 1) / Columns()) + 2 * lead;
    if (wanted != area.ContentLength()) area.SetContentLength(wanted);
    // The extra line is needed when lines are cut off at both ends. A visible length of 100 with a
    // pitch of 40 gives 3 + 1 lines.
    const int shown = (RoundUpToInt(visible / pitch) + 1) * Columns();
    AddViews(shown);
    const float offset = area.Value() * std::max(0.f, wanted - visible) - lead;
    const int first = std::max(0, FloorToInt(offset / pitch)) * Columns(), end = std::min(first + shown, maxCount);

    std::vector<Ref<SceneObject>>& bound = cachedContentItems;
    const auto boundEnd = [&] { return firstCachedItem + static_cast<int>(bound.size()); };
    // Rows out of range are released first, so that their views are free for the rows that come
    // into sight.
    for (; !bound.empty() && firstCachedItem < first; firstCachedItem++, bound.erase(bound.begin())) Unbind(bound[0]);
    for (; !bound.empty() && boundEnd() > end; bound.pop_back()) Unbind(bound.back());
    // After a jump no old row may be left, and binding starts at the new first row.
    if (bound.empty()) firstCachedItem = first;
    while (firstCachedItem > first && !unusedContentItems.empty()) {
        const Ref<SceneObject> view = Bind(firstCachedItem - 1);
        bound.insert(bound.begin(), view);
        firstCachedItem--;
    }
    while (boundEnd() < end && !unusedContentItems.empty()) bound.push_back(Bind(boundEnd()));
}
