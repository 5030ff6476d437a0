#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "ground/ui/framework/layout/RectPos.h"

#include <vector>

class MyUIBounds;

/// When refreshed, lines up the MyUIBounds of its active children on a band that is centred on its object. Lengths are
/// in world units, but in pixels in templates.
class MyUILayout : public Component {
public:
    NAMED_MEMBER_ENUM(Direction, int, Right, Down)
    NAMED_MEMBER_ENUM(AlignLineLengthType, int, Finite, Infinite)
    NAMED_MEMBER_ENUM(AlignMode, int, Start, Middle, End)
    using AlignLinePivot = AlignMode;

    Direction lineDir = Direction::Right;
    AlignLineLengthType lineLengthType = AlignLineLengthType::Finite;
    AlignLinePivot linePivot = AlignLinePivot::Start; // the point of a finite line that is at the origin
    // where the children are on a finite line, or which point of an infinite one is at the origin
    AlignMode alignMode = AlignMode::Start;
    float lineLength = 0, layoutWidth = 0, space = 0;

    Signal<Rect> onLayoutRefreshed; // the content's lower left corner in world space, and its size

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

/// The space for one child of a MyUILayout.
class MyUIBounds : public Component {
public:
    NAMED_MEMBER_ENUM(AlignMode, int, Left, Middle, Right) // on a line that runs to the right, Left means the bottom

    BoundsType alignDirLengthType = BoundsType::Fixed; // flexible ones share the space left on a finite line
    BoundsType perDirLengthType = BoundsType::Fixed;   // Flexible: as wide as the band
    float alignDirLength = 0, perDirLength = 0;
    AlignMode alignMode = AlignMode::Middle;
    RectPos anchorType = RectPos::Center;
    bool useCustomTextMeshBound = false; // set by the text on its object
    float CurWidth = 0, CurHeight = 0;

    Signal<Vector2> onBoundsSizeChanged; // in pixels

    void SetBounds(Vector3 topLeftPos, MyUILayout::Direction alignLineDir, float length, float layoutWidth);
    void NameFields(Fields& f) override;
};

/// When it starts, makes the MyUILayout on its object as large as the screen.
class MyUIScreenLayout : public Component {
public:
    void OnStart() override;
};

/// Places up to six objects on one line, and more on two lines.
class Aligner : public Component {
public:
    Ref<MyUILayout> firstLineLayout, secondLineLayout;
    void Align(const std::vector<Ref<SceneObject>>& alignerChilds);
    void NameFields(Fields& f) override;
};
