#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "ground/core/NamedEnum.h"

#include <vector>

class Kit2dUIItem;
class Kit2dUIScrollbar;

NAMED_ENUM(Axes, int, XAxis, YAxis)

struct ScrollableItemInfo {
    Ref<SceneObject> transform;
    Axes axes;
    float size, space;
    bool IsReverse;
};
/// A row that describes its own placement.
struct IScrollableItem {
    virtual ScrollableItemInfo GetScrollableItemInfo() = 0;

protected:
    ~IScrollableItem() = default;
};

/// Content that swipes, the wheel or a scroll bar move under a window. The container rests at the origin of its parent,
/// which is the window's leading edge, and rows run down or right from there. Lengths are world units.
///     "List": {"Kit2dUIScrollableArea": {"size": [300, 200]}, "children": {"contentContainer": {"Column": {}}}}
/// With a "size" (pixels) the area makes the rest: it is centred on its object, clips, takes touches, and has the
/// container's origin in the middle of its leading edge.
class Kit2dUIScrollableArea : public Component {
public:
    Ref<SceneObject> contentContainer;
    Ref<SceneObject> m_trReverseContainer; // above the container: lists that grow upwards shift it
    Ref<Kit2dUIScrollbar> scrollBar;
    Ref<Kit2dUIItem> backgroundUIItem; // that of its object, unless named
    Axes scrollAxes = Axes::YAxis;
    bool allowSwipeScrolling = true, allowScrollWheel = true;
    bool ignoreForcedTouchRelease = false; // a value set from code leaves a swipe alone

    Signal<Ref<Kit2dUIScrollableArea>> OnScroll; // the value has changed
    Signal<> OnScrollRelease;

    // A change of either keeps the scrolled distance.
    float ContentLength() const { return contentLength; }
    void SetContentLength(float length) { ChangeLengths(length, visibleAreaLength); }
    float VisibleAreaLength() const { return visibleAreaLength; }
    void SetVisibleAreaLength(float length) { ChangeLengths(contentLength, length); }
    /// Resizes the window of an area that has a "size".
    void SetSize(Vector2 units);
    Vector2 Size() const { return size; }

    float Value() const; // 0 to 1
    void SetValue(float value);
    float Percent() const { return percent; }
    void SetScrollPercentWithoutEvent(float newScrollPercent);
    bool IsScrolling() const { return isBackgroundButtonDown; }
    float ScrollSpeed() const { return std::fabs(swipeCurrVelocity); }
    void StopTouch();

    // Rows. The area only places them: whoever takes one away tells it so.
    void AddScrollItem(Ref<SceneObject> row, Axes axes, float addSize, float space, bool bReverse = false);
    void AddScrollItem(IScrollableItem& scrollableItem);
    void AddScrollItem_Old(Ref<SceneObject> row, Axes axes, float addSize, float space); // keeps its parent
    /// A cell of a grid; it isn't remembered.
    void AddScrollItem(Ref<SceneObject> cell, Axes axes, Vector2 addSize, int itemNo, float lineSpace, int widthCount,
                       float widthSpace);
    void AddScrollItem_Chat(Ref<SceneObject> line, Axes axes, float fAddSize, float fSpace); // older lines move up
    void AddNormalScrollItem(Ref<SceneObject> row, Vector2 addSize, float lineSpace, bool isRefresh);
    void RefreshNormalScrollArea();
    void RemoveScrollItem(const Ref<SceneObject>& row); // later rows close up
    void InitializeNormalScrollArea();                  // forgets all rows
    void Init();                                        // and undoes the reverse shift
    void CarryTo(Kit2dUIScrollableArea& TargetArea);    // its chat lines
    static void KeepScrollBarAfterRefresh(Ref<Kit2dUIScrollableArea> scrollArea,
                                          const std::function<void()>& RefreshAction);

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    struct ScrollItem {
        Ref<SceneObject> itemTR;
        Vector2 itemSize;
        float addSpace;
    };
    float Range() const { return std::fmax(0.f, contentLength - visibleAreaLength); }
    float Offset() const; // how far the content is scrolled now; beyond the range while it is pulled past an end
    void MoveContent(float offset);
    void ScrollTo(float offset);
    float FingerOffset() const;
    void ChangeLengths(float content, float visible);
    void UpdateBar();
    void BackgroundButtonDown();
    void BackgroundButtonRelease();
    void FollowFinger();
    void Coast();
    void TurnWheel(float notches);
    void TakeIn(const Ref<SceneObject>& row, bool keepPlace = false);
    void PlaceRow(const Ref<SceneObject>& row, Axes axes, float distance);
    void ShiftReverseContainer();

    Vector2 size;
    float contentLength = 1, visibleAreaLength = 1, percent = 0;
    bool isBackgroundButtonDown = false, isSwipeScrollingInProgress = false, coasting = false;
    float swipeCurrVelocity = 0, lastFingerOffset = 0, pulledOffset = 0, pressFingerOffset = 0;
    std::vector<ScrollItem> m_ScrollItemList;
};
