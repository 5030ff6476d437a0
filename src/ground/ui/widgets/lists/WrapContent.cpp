#include "ground/ui/widgets/lists/WrapContent.h"

#include "engine/Numbers.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(WrapContent);

void WrapContent::NameFields(Fields& f) {
    f.Optional("scrollableArea", scrollableArea);
    f.Optional("container", container);
    f.Optional("content", content);
    InPixels(f, "distance", distance);
    f("columnLimit", columnLimit);
    InPixels(f, "padding", padding);
}

// Its window wakes before it does, and may fill it at once.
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
        if (const auto tell = onRelease) tell();
    });
    if (maxCount > 0) Refresh();
}

void WrapContent::OnDisable() {
    if (!scrollableArea) return;
    scrollableArea->OnScroll.RemoveOwner(this);
    scrollableArea->OnScrollRelease.RemoveOwner(this);
}

bool WrapContent::IsVertical() const { return scrollableArea->scrollAxes == Axes::YAxis; }

bool WrapContent::IsOutOfArea() const {
    const float range = scrollableArea->ContentLength() - scrollableArea->VisibleAreaLength();
    return (IsVertical() ? content->LocalPosition().y : -content->LocalPosition().x) > std::max(0.f, range);
}

void WrapContent::ResetPosition() {
    SetUp();
    scrollableArea->SetValue(0);
}

std::vector<Ref<SceneObject>> WrapContent::Views() {
    Refresh();
    std::vector<Ref<SceneObject>> all;
    for (int i = 0; i < content->ChildCount(); i++) all.push_back(content->Child(i));
    return all;
}

void WrapContent::SetMaxCount(int count) {
    maxCount = std::max(0, count);
    Refresh();
}

void WrapContent::Repaint() {
    for (size_t i = 0; i < cachedContentItems.size(); i++)
        if (onUpdateItem && cachedContentItems[i])
            onUpdateItem(cachedContentItems[i], firstCachedItem + static_cast<int>(i));
}

// The update scrolls and fills views, and either may ask for another.
void WrapContent::Refresh() {
    SetUp();
    updateAgain = true;
    if (std::exchange(updating, true)) return;
    const struct Done {
        bool& flag;
        ~Done() { flag = false; }
    } done{updating};
    while (std::exchange(updateAgain, false)) UpdateListGraphics();
}

void WrapContent::ApplyPadding() {
    if (!container) return;
    const float lead = scrollableArea->VisibleAreaLength() / 2 - padding;
    const float half = static_cast<float>(columnLimit - 1) / 2;
    container->SetLocalPosition(IsVertical() ? Vector3{-distance.x * half, lead} : Vector3{-lead, distance.y * half});
}

Vector3 WrapContent::CellOf(int index) const {
    auto column = static_cast<float>(index % columnLimit), line = static_cast<float>(index / columnLimit);
    const float lead = container ? 0 : padding;
    if (!container) {
        column -= static_cast<float>(columnLimit - 1) / 2;
        line += 0.5f;
    }
    return IsVertical() ? Vector3{distance.x * column, -distance.y * line - lead}
                        : Vector3{distance.x * line + lead, -distance.y * column};
}

void WrapContent::AddViews(int needed) {
    while (content->ChildCount() > 0 && content->ChildCount() < needed) Unbind(Instantiate(content->Child(0), content));
}

Ref<SceneObject> WrapContent::Bind(int index) {
    const Ref<SceneObject> view = unusedContentItems.front();
    unusedContentItems.erase(unusedContentItems.begin());
    if (!view) return view;
    view->name = (index < 10 ? "0" : "") + std::to_string(index);
    view->SetLocalPosition(CellOf(index) + Vector3{0, 0, view->LocalPosition().z});
    view->SetActive(true); // first, so that it is awake when it is filled
    if (onUpdateItem) onUpdateItem(view, index);
    return view;
}

void WrapContent::Unbind(const Ref<SceneObject>& view) {
    if (!view) return;
    view->SetActive(false);
    unusedContentItems.push_back(view);
}

void WrapContent::UpdateListGraphics() {
    Kit2dUIScrollableArea& area = *scrollableArea;
    const float pitch = IsVertical() ? distance.y : distance.x, visible = area.VisibleAreaLength();
    if (pitch <= 0) return;
    columnLimit = std::max(1, columnLimit);
    ApplyPadding();

    const float lead = container ? 0 : padding;
    const float wanted = pitch * static_cast<float>((maxCount + columnLimit - 1) / columnLimit) + 2 * lead;
    if (wanted != area.ContentLength()) area.SetContentLength(wanted);
    const int shown = (RoundUpToInt(visible / pitch) + 1) * columnLimit;
    AddViews(shown);
    const float offset = area.Value() * std::max(0.f, wanted - visible) - lead;
    const int first = std::max(0, FloorToInt(offset / pitch)) * columnLimit, end = std::min(first + shown, maxCount);

    std::vector<Ref<SceneObject>>& bound = cachedContentItems;
    const auto boundEnd = [&] { return firstCachedItem + static_cast<int>(bound.size()); };
    for (; !bound.empty() && firstCachedItem < first; firstCachedItem++, bound.erase(bound.begin())) Unbind(bound[0]);
    for (; !bound.empty() && boundEnd() > end; bound.pop_back()) Unbind(bound.back());
    if (bound.empty()) firstCachedItem = first;
    while (firstCachedItem > first && !unusedContentItems.empty()) {
        const Ref<SceneObject> view = Bind(firstCachedItem - 1);
        bound.insert(bound.begin(), view);
        firstCachedItem--;
    }
    while (boundEnd() < end && !unusedContentItems.empty()) bound.push_back(Bind(boundEnd()));
}
