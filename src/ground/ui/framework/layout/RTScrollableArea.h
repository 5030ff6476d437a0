#pragma once
#include "engine/Signal.h"
#include "ground/ui/framework/layout/RectTransforms.h"

#include <map>
#include <memory>
#include <typeindex>

class Kit2dUIItem;

/// What an entry of an RTScrollableArea holds; it names the class of the view that shows it.
struct ISlotData {
    virtual ~ISlotData() = default;
    virtual std::type_index SlotType() const = 0;
};

/// The base of those views. One shows many entries in turn.
class RTScrollableAreaSlot : public Component {
public:
    virtual void OnScrollIndexChanged(int /*scrollIndex*/) {}
    virtual void OnShow(int /*scrollIndex*/, const std::shared_ptr<ISlotData>& /*slotData*/) {}
    virtual void OnHide() {}
};

/// Something with a collider in such a view that can be tapped, and shrinks under the finger.
class RTScrollableAreaUIItem : public Component {
public:
    bool doScaleTween = true;
    Signal<> onClick;

    void OnDown() {
        isPressed = true;
        elapsedTime = 0;
    }
    void OnUp() {
        isPressed = false;
        elapsedTime = 0;
    }
    void OnClick() { onClick(); }

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    bool isPressed = false;
    float elapsedTime = 0;
};

/// A list of entries of any length, in one column or more, with views only for those in sight. It takes its size from
/// the node above it, makes its own touch area and clip, and is dragged, with inertia and a spring at its ends.
class RTScrollableArea : public IRectTransformEventListener {
public:
    NAMED_MEMBER_ENUM(ScrollDirection, int, Right, Down)
    NAMED_MEMBER_ENUM(RangePos, int, First, Middle, Last)
    enum class ScrollEvent : int { OnNewSlot };
    using EventHandler = std::function<void(ScrollEvent, Ref<RTScrollableAreaSlot>)>;

    class AlignData {
    public:
        int ScrollIndex(); // -1 once it is removed
        std::shared_ptr<ISlotData> slotData;

    private:
        friend class RTScrollableArea;
        Ref<RTScrollableArea> owner;
        int scrollIndex = -1;
        float slotLength = 0, rowStart = 0, rowEnd = 0;
        Ref<RTScrollableAreaSlot> usingSlot;
    };
    using ISlotReference = std::shared_ptr<AlignData>;

    ScrollDirection scrollDirection = ScrollDirection::Down;
    RangePos defaultRangePos = RangePos::First; // where short contents sit, and where long ones start out
    RectPos slotAnchor = RectPos::Center;       // the point of a cell at which its view stands
    int columnCount = 1;
    float maskMargin = 1, firstMaskOffset = 0, SecondMaskOffset = 0; // views still show so far beside and beyond it
    float clickThreshold = 1, restoreTime = 0.5f, drag = 100;
    float VisibleLength = 0, VisibleWidth = 0;

    /// Before the first entry. The handler hears of each new view.
    void Init(EventHandler handler = {});
    void SetSettings(ScrollDirection direction, RangePos rangePos, int columns);
    void AddSlotTemplate(Ref<RTScrollableAreaSlot> slotTemplate); // the first of a class counts

    // A list that is at its end stays there as it grows.
    ISlotReference Add(std::shared_ptr<ISlotData> slotData, float length) { return Insert(Count(), slotData, length); }
    ISlotReference Insert(int index, std::shared_ptr<ISlotData> slotData, float length);
    void Remove(const ISlotReference& handle);
    void Clear();
    void ModifySlotLength(const ISlotReference& handle, float length);
    // Many changes as one.
    void BeginBufferChange();
    void EndBufferChange();
    void SaveInfoBeforeChange();

    int Count() const { return static_cast<int>(alignDataList.size()); }
    bool IsShowing(const ISlotReference& handle) const { return handle && handle->usingSlot; }
    template <class T = RTScrollableAreaSlot>
    Ref<T> GetSlot(const ISlotReference& handle) const { return handle ? As<T>(handle->usingSlot) : nullptr; }
    float ContentsLength();
    float Value(); // 0 while the contents fit
    void SetValue(float value);

    void OnRectTransformRefreshed(IRectTransform& rt) override;
    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;

private:
    float Range() { return ContentsLength() - VisibleLength; } // at most 0 while the contents fit
    bool IsRangeInContents() { return curRangeFrom >= 0 && curRangeFrom <= Range(); }
    Vector2 MainAxis() const { return scrollDirection == ScrollDirection::Down ? Vector2{0, -1} : Vector2{1, 0}; }
    Vector2 TouchPos() const;
    void SetCurRangeFrom(float start);
    void ReIndex();
    void Changed();
    void SyncChangedList();
    void UpdateSlotPos();
    void Bind(const ISlotReference& entry);
    void Release(AlignData& entry);
    void OnPress();
    void OnRelease();
    void CancelTap();
    void StopTouch();
    void FollowTouch();
    void Coast();

    Ref<Kit2dUIItem> uiItem;
    std::vector<ISlotReference> alignDataList, showing;
    std::map<std::type_index, Ref<RTScrollableAreaSlot>> slotTemplateDic;
    std::map<std::type_index, std::deque<Ref<RTScrollableAreaSlot>>> slotInstanceDic; // the free ones, oldest first
    EventHandler eventHandler;
    float contetnsLength = 0, curRangeFrom = 0, curSpeed = 0, elapsedTime = 0;
    float prevContentsLength = 0, prevValue = 0, basisPosInContents = 0;
    bool needUpdateSlotPos = false, needReIndex = false, bufferChange = false;
    bool isTouching = false, doTouchMoving = false;
    Vector2 basisTouchPos, prevTouchPos;
    Ref<RTScrollableAreaUIItem> pressedUIItem; // while a tap on it is pending
};
