#pragma once
#include "ground/ui/framework/layout/RectListeners.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/slots/CommonSlot.h"

class CommonSlotListViewObject;

/// Fills the rectangle that the layout gives it with a grid of slots. A list of any length costs one screenful.
class CommonSlotListView : public IRectTransformedView {
public:
    NAMED_MEMBER_ENUM(FillingType, int, None, LastRowOnly, Maximum) // the empty slots after a short list
    enum class Event : int { OnClickSlot = 0 };
    using Data = std::vector<CommonSlot::Showable>;
    using Listener = std::function<void(Event, CommonSlot::Showable)>;

    void SetEventListner(Listener listener) { eventListener = std::move(listener); }
    void SetData(Data list); // also before it has a size
    void UpdateSelection();
    void NameFields(Fields& f) override;

private:
    void OnInit(Vector2 size) override;
    void OnSizeChanged(Vector2 size) override;

    FillingType fillingType = FillingType::None;
    Axes axes = Axes::YAxis;
    Ref<CommonSlotListViewObject> viewObject, instance; // the first is Kit/SlotRing, unless named
    std::optional<Data> slotShowableDataList;
    Listener eventListener;
};

/// The grid itself: the visible rows and a spare one, used as a ring.
class CommonSlotListViewObject : public Component {
public:
    static constexpr float SlotSize = 12.533333f, SlotInterval = 1.1f;
    std::function<void(CommonSlot::Showable)> onClick;

    void Init(float size_x, float size_y, CommonSlotListView::FillingType filling, Axes axes);
    void SetData(CommonSlotListView::Data list);
    void SetSize(float size_x, float size_y);
    void UpdateSelection();
    void NameFields(Fields& f) override;

private:
    void UpdateSlotPlacingInfo(float size_x, float size_y);
    void UpdateScroll();
    void UpdateSlotPos();
    void Place(CommonSlot& slot, int index, bool shown);
    void Fill(CommonSlot& slot, int index);
    int Count() const { return static_cast<int>(slotShowableDataList->size()); }

    Ref<Kit2dUIScrollableArea> scroll;
    bool initialized = false;
    std::optional<CommonSlotListView::Data> slotShowableDataList;
    std::vector<Ref<CommonSlot>> slotList;
    CommonSlotListView::FillingType fillingType{};
    int columnCount = 1, rowCount = 0, slotCount = 0;
    int curStartRowIndex = -1; // of the ring's first item; -1 fills all anew
};
