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
/// A row that defines its own position and size.
struct IScrollableItem {
    virtual ScrollableItemInfo GetScrollableItemInfo() = 0;

protected:
    ~IScrollableItem() = default;
};

/// An area with a visible part, the "window", and content behind it that is moved by swipes, the mouse wheel or a
/// scroll bar. At rest, the content container is at the origin of its parent, which is at the start of the window. Rows
/// are added downwards or to the right. Lengths are in world units.
///     "List": {"Kit2dUIScrollableArea": {"size": [300, 200]}, "children": {"contentContainer": {"Column": {}}}}
/// With a "size" (in pixels), the area sets up everything else: it is centred on its object, clips its content, takes
/// touches, and places the container's origin in the middle of its starting edge.
class Kit2dUIScrollableArea : public Component {
public:
    Ref<SceneObject> contentContainer;
    Ref<SceneObject> m_trReverseContainer; // above the container; lists that grow upwards move it
    Ref<Kit2dUIScrollbar> scrollBar;
    Ref<Kit2dUIItem> backgroundUIItem; // by default the touch item on this object
    Axes scrollAxes = Axes::YAxis;
    bool allowSwipeScrolling = true, allowScrollWheel = true;
    bool ignoreForcedTouchRelease = false; // setting the value in code doesn't end a swipe

    Signal<Ref<Kit2dUIScrollableArea>> OnScroll; // raised when the value has changed
    Signal<> OnScrollRelease;

    // Changing one of these keeps the scrolled distance.
    float ContentLength() const { return contentLength; }
    void SetContentLength(float length) { ChangeLengths(length, visibleAreaLength); }
    float VisibleAreaLength() const { return visibleAreaLength; }
    void SetVisibleAreaLength(float length) { ChangeLengths(contentLength, length); }
    /// Changes the size of an area that has a "size".
    void SetSize(Vector2 units);
    Vector2 Size() const { return size; }

    float Value() const; // 0 to 1
    void SetValue(float value);
    float Percent() const { return percent; }
    void SetScrollPercentWithoutEvent(float newScrollPercent);
    bool IsScrolling() const { return isBackgroundButtonDown; }
    float ScrollSpeed() const { return std::fabs(swipeCurrVelocity); }
    void StopTouch();

    // Rows. The area only places them. If you remove a row, call RemoveScrollItem.
    void AddScrollItem(Ref<SceneObject> row, Axes axes, float addSize, float space, bool bReverse = false);
    void AddScrollItem(IScrollableItem& scrollableItem);
    void AddScrollItem_Old(Ref<SceneObject> row, Axes axes, float addSize, float space); // the row keeps its parent
    /// Adds a cell of a grid. The area doesn't keep track of cells.
    void AddScrollItem(Ref<SceneObject> cell, Axes axes, Vector2 addSize, int itemNo, float lineSpace, int widthCount,
                       float widthSpace);
    void AddScrollItem_Chat(Ref<SceneObject> line, Axes axes, float fAddSize, float fSpace); // moves older lines up
    void AddNormalScrollItem(Ref<SceneObject> row, Vector2 addSize, float lineSpace, bool isRefresh);
    void RefreshNormalScrollArea();
    void RemoveScrollItem(const Ref<SceneObject>& row); // later rows move up
    void InitializeNormalScrollArea();                  // forgets all rows
    void Init();                                        // also resets m_trReverseContainer
    void CarryTo(Kit2dUIScrollableArea& TargetArea);    // moves this area's chat lines to the other one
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
    float Offset() const; // current scroll distance; out of range while it is pulled beyond an end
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
