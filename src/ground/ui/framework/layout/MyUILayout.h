#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "ground/ui/framework/layout/RectPos.h"

#include <vector>

class MyUIBounds;

/// Lines up the MyUIBounds of its active children along a band that is centred on its object, when it is refreshed.
/// Lengths are world units, and pixels in templates.
class MyUILayout : public Component {
public:
    NAMED_MEMBER_ENUM(Direction, int, Right, Down)
    NAMED_MEMBER_ENUM(AlignLineLengthType, int, Finite, Infinite)
    NAMED_MEMBER_ENUM(AlignMode, int, Start, Middle, End)
    using AlignLinePivot = AlignMode;

    Direction lineDir = Direction::Right;
    AlignLineLengthType lineLengthType = AlignLineLengthType::Finite;
    AlignLinePivot linePivot = AlignLinePivot::Start; // the point of a finite line at the origin
    AlignMode alignMode = AlignMode::Start;           // the content on a finite line; else its point at the origin
    float lineLength = 0, layoutWidth = 0, space = 0;

    Signal<Rect> onLayoutRefreshed; // the content's lower left corner in the world, and its size

    void Refresh();
    void CaculateLayoutData();
    void ReAlignChildren();
    float CurContentsLength() const { return minRequiredCapacity; }

    void NameFields(Fields& f) override;

private:
    std::vector<Ref<MyUIBounds>> childBounds;
    int flexibleChildCount = 0;
    float fixedUsingSpace = 0, totalEmptySpace = 0, minRequiredCapacity = 0;
};

NAMED_ENUM(BoundsType, int, Fixed, Flexible)

/// The room of one child of a MyUILayout.
class MyUIBounds : public Component {
public:
    NAMED_MEMBER_ENUM(AlignMode, int, Left, Middle, Right) // on a line that runs right, Left is the bottom

    BoundsType alignDirLengthType = BoundsType::Fixed; // flexible ones share what is left of a finite line
    BoundsType perDirLengthType = BoundsType::Fixed;   // a flexible one is as wide as the band
    float alignDirLength = 0, perDirLength = 0;
    AlignMode alignMode = AlignMode::Middle;
    RectPos anchorType = RectPos::Center;
    bool useCustomTextMeshBound = false; // the text on its object writes its size here
    float CurWidth = 0, CurHeight = 0;

    Signal<Vector2> onBoundsSizeChanged; // in pixels

    void SetBounds(Vector3 topLeftPos, MyUILayout::Direction alignLineDir, float length, float layoutWidth);
    void NameFields(Fields& f) override;
};

/// Makes the line layout of its object as large as the screen, at the start.
class MyUIScreenLayout : public Component {
public:
    void OnStart() override;
};

/// Puts up to six objects on one line, more on two.
class Aligner : public Component {
public:
    Ref<MyUILayout> firstLineLayout, secondLineLayout;
    void Align(const std::vector<Ref<SceneObject>>& alignerChilds);
    void NameFields(Fields& f) override;
};
