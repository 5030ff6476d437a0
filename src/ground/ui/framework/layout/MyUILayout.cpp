#include "ground/ui/framework/layout/MyUILayout.h"

#include "engine/EventWires.h"
#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "ground/core/Debugs.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(MyUILayout);
COMPONENT(MyUIBounds);
COMPONENT(MyUIScreenLayout);
COMPONENT(Aligner);

/// Converts the enumerator to 0, 0.5 or 1.
static float Fraction(auto startMiddleOrEnd) { return static_cast<float>(startMiddleOrEnd) / 2; }

void MyUILayout::NameFields(Fields& f) {
    f("lineDir", lineDir);
    f("lineLengthType", lineLengthType);
    f("linePivot", linePivot);
    f("alignMode", alignMode);
    InPixels(f, "lineLength", lineLength);
    InPixels(f, "layoutWidth", layoutWidth);
    InPixels(f, "space", space);
    ValueEvent(f, "onLayoutRefreshed", onLayoutRefreshed);
}

void MyUILayout::Refresh() {
    childBounds.clear();
    for (int i = 0; i < Object().ChildCount(); i++) {
        const Ref<SceneObject> child = Object().Child(i);
        if (const auto bounds = child->Get<MyUIBounds>(); bounds && bounds->Enabled() && child->ActiveSelf())
            childBounds.push_back(bounds);
    }
    CaculateLayoutData();
    ReAlignChildren();
}

void MyUILayout::CaculateLayoutData() {
    std::erase(childBounds, nullptr);
    float flexibleMinUsingSpace = fixedUsingSpace = 0;
    flexibleChildCount = 0;
    totalEmptySpace = childBounds.empty() ? 0 : space * static_cast<float>(childBounds.size() - 1);
    for (const auto& each : childBounds) {
        const bool flexible = each->alignDirLengthType == BoundsType::Flexible;
        flexibleChildCount += flexible;
        (flexible ? flexibleMinUsingSpace : fixedUsingSpace) += each->alignDirLength;
    }
    minRequiredCapacity = fixedUsingSpace + totalEmptySpace + flexibleMinUsingSpace;
}

void MyUILayout::ReAlignChildren() {
    const bool right = lineDir == Direction::Right, finite = lineLengthType == AlignLineLengthType::Finite;
    const bool fits = finite && lineLength >= minRequiredCapacity, stretches = fits && flexibleChildCount > 0;
    if (finite && !fits) Debugs::LogError("레이아웃의 길이를 초과했습니다.");

    const float content = stretches ? lineLength : minRequiredCapacity;
    const float lead = fits ? Fraction(alignMode) * (lineLength - content) - Fraction(linePivot) * lineLength
                            : -Fraction(finite ? linePivot : alignMode) * content;
    const Vector3 direction = right ? Vector3{1, 0} : Vector3{0, -1};
    const Vector3 first = (right ? Vector3{0, layoutWidth / 2} : Vector3{-layoutWidth / 2, 0}) + direction * lead;

    Vector3 next = first;
    for (const auto& each : std::vector(childBounds)) { // copied, as an event handler may refresh again
        if (!each) continue;
        const float length = stretches && each->alignDirLengthType == BoundsType::Flexible
                                 ? (lineLength - fixedUsingSpace - totalEmptySpace) / float(flexibleChildCount)
                                 : each->alignDirLength;
        each->SetBounds(next, lineDir, length, layoutWidth);
        next = next + direction * (length + space);
    }
    const Vector2 size = right ? Vector2{content, layoutWidth} : Vector2{layoutWidth, content};
    const Vector3 corner = Object().Matrix().Point(first - Vector3{0, size.y});
    onLayoutRefreshed({corner.x, corner.y, size.x, size.y});
}

void MyUIBounds::NameFields(Fields& f) {
    f("alignDirLengthType", alignDirLengthType);
    f("perDirLengthType", perDirLengthType);
    InPixels(f, "alignDirLength", alignDirLength);
    InPixels(f, "perDirLength", perDirLength);
    f("alignMode", alignMode);
    f("anchorType", anchorType);
    f("useCustomTextMeshBound", useCustomTextMeshBound);
    ValueEvent(f, "onBoundsSizeChanged", onBoundsSizeChanged);
}

void MyUIBounds::SetBounds(Vector3 topLeftPos, MyUILayout::Direction alignLineDir, float length, float layoutWidth) {
    const float per = perDirLengthType == BoundsType::Fixed ? perDirLength : layoutWidth, rest = layoutWidth - per;
    const bool down = alignLineDir == MyUILayout::Direction::Down;
    const Vector2 size = down ? Vector2{per, length} : Vector2{length, per};
    const Vector2 cross = down ? Vector2{rest * Fraction(alignMode), 0} : Vector2{0, rest * (Fraction(alignMode) - 1)};
    const Vector2 offset = cross + AnchorOffset(anchorType, size) - AnchorOffset(RectPos::TopLeft, size);
    Object().SetLocalPosition(topLeftPos + Vector3{offset.x, offset.y});
    if (size == Vector2{CurWidth, CurHeight}) return;
    CurWidth = size.x;
    CurHeight = size.y;
    onBoundsSizeChanged(size * PixelsPerUnit);
}

void MyUIScreenLayout::OnStart() {
    MyUILayout& layout = *Object().Get<MyUILayout>();
    const Rect screen = Kit2dCamera::OfUI()->ScreenExtents();
    layout.lineLength = screen.width;
    layout.layoutWidth = screen.height;
    if (layout.lineDir == MyUILayout::Direction::Down) std::swap(layout.lineLength, layout.layoutWidth);
    layout.Refresh();
}

void Aligner::NameFields(Fields& f) {
    f("firstLineLayout", firstLineLayout);
    f("secondLineLayout", secondLineLayout);
}

void Aligner::Align(const std::vector<Ref<SceneObject>>& alignerChilds) {
    const size_t count = alignerChilds.size(), onFirst = count < 7 ? count : count / 2;
    if (onFirst == count) firstLineLayout->Object().SetLocalPosition({});
    for (size_t i = 0; i < count; i++)
        alignerChilds[i]->SetParent(&(i < onFirst ? firstLineLayout : secondLineLayout)->Object());
    firstLineLayout->Refresh();
    secondLineLayout->Refresh();
}
