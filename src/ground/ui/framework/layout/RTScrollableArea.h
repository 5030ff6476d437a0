#pragma once
#include "engine/Signal.h"
#include "ground/ui/framework/layout/RectTransforms.h"

#include <map>
#include <memory>
#include <typeindex>

class Kit2dUIItem;

/// The data of an entry in an RTScrollableArea. SlotType is the class of the view that shows it.
struct ISlotData {
    virtual ~ISlotData() = default;
    virtual std::type_index SlotType() const = 0;
};

/// The base of the views that show entries. When an entry is scrolled out of sight, its view is reused for another one.
class RTScrollableAreaSlot : public Component {
public:
    virtual void OnScrollIndexChanged(int /*scrollIndex*/) {}
    virtual void OnShow(int /*scrollIndex*/, const std::shared_ptr<ISlotData>& /*slotData*/) {}
    virtual void OnHide() {}
};

/// A part of an entry's view that can be tapped. It needs a collider, and shrinks while it is pressed.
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

/// A scrollable list of entries of different lengths, with one or more columns. Only visible entries have a view. It
/// takes its size from the node above, creates its own touch area and clipping, and can be dragged, with inertia and a
/// spring effect at the ends.
class RTScrollableArea : public IRectTransformEventListener {
public:
    NAMED_MEMBER_ENUM(ScrollDirection, int, Right, Down)
    NAMED_MEMBER_ENUM(RangePos, int, First, Middle, Last)
    enum class ScrollEvent : int { OnNewSlot };
    using EventHandler = std::function<void(ScrollEvent, Ref<RTScrollableAreaSlot>)>;

    class AlignData {
    public:
        int ScrollIndex(); // -1 if the entry was removed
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
    // where short contents are placed, and where long ones are scrolled to at first
    RangePos defaultRangePos = RangePos::First;
    RectPos slotAnchor = RectPos::Center; // the point of the cell where its view is placed
    int columnCount = 1;
    /// How far views are still visible at the sides and beyond the ends.
    float maskMargin = 1, firstMaskOffset = 0, SecondMaskOffset = 0;
    float clickThreshold = 1, restoreTime = 0.5f, drag = 100;
    float VisibleLength = 0, VisibleWidth = 0;

    /// Call it before adding entries. The handler is called for each new view.
    void Init(EventHandler handler = {});
    void SetSettings(ScrollDirection direction, RangePos rangePos, int columns);
    void AddSlotTemplate(Ref<RTScrollableAreaSlot> slotTemplate); // only the first template of a class is used

    // A list that is scrolled to its end stays there when it grows or is resized.
    ISlotReference Add(std::shared_ptr<ISlotData> slotData, float length) { return Insert(Count(), slotData, length); }
    ISlotReference Insert(int index, std::shared_ptr<ISlotData> slotData, float length);
    void Remove(const ISlotReference& handle);
    void Clear();
    void ModifySlotLength(const ISlotReference& handle, float length);
    // Combine many changes into one update.
    void BeginBufferChange();
    void EndBufferChange();
    void SaveInfoBeforeChange();

    int Count() const { return static_cast<int>(alignDataList.size()); }
    bool IsShowing(const ISlotReference& handle) const { return handle && handle->usingSlot; }
    template <class T = RTScrollableAreaSlot>
    Ref<T> GetSlot(const ISlotReference& handle) const { return handle ? As<T>(handle->usingSlot) : nullptr; }
    float ContentsLength();
    float Value(); // 0 if the contents fit
    void SetValue(float value);

    void OnRectTransformRefreshed(IRectTransform& rt) override;
    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;

private:
    float Range() { return ContentsLength() - VisibleLength; } // 0 or less if the contents fit
    float DefaultValue() const { return static_cast<float>(defaultRangePos) / 2; }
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
    std::map<std::type_index, std::deque<Ref<RTScrollableAreaSlot>>> slotInstanceDic; // unused views, oldest first
    EventHandler eventHandler;
    float contetnsLength = 0, curRangeFrom = 0, curSpeed = 0, elapsedTime = 0;
    float prevContentsLength = 0, prevValue = 0, basisPosInContents = 0;
    bool needUpdateSlotPos = false, needReIndex = false, bufferChange = false;
    bool isTouching = false, doTouchMoving = false;
    Vector2 basisTouchPos, prevTouchPos;
    Ref<RTScrollableAreaUIItem> pressedUIItem; // set while the touch may still become a tap
};
