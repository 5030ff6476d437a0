#pragma once
#include "ground/ui/framework/layout/RectListeners.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/slots/CommonSlot.h"

class CommonSlotListViewObject;

/// Fills its rectangle with a grid of slots. It only creates as many slots as fit on the screen, however long the list
/// is.
class CommonSlotListView : public IRectTransformedView {
public:
    NAMED_MEMBER_ENUM(FillingType, int, None, LastRowOnly, Maximum) // empty slots after a short list
    enum class Event : int { OnClickSlot = 0 };
    using Data = std::vector<CommonSlot::Showable>;
    using Listener = std::function<void(Event, CommonSlot::Showable)>;

    void SetEventListner(Listener listener) { eventListener = std::move(listener); }
    void SetData(Data list); // can be called before the view has a size
    void UpdateSelection();
    void NameFields(Fields& f) override;

private:
    void OnInit(Vector2 size) override;
    void OnSizeChanged(Vector2 size) override;

    FillingType fillingType = FillingType::None;
    Axes axes = Axes::YAxis;
    Ref<CommonSlotListViewObject> viewObject, instance; // viewObject: Kit/SlotRing by default
    std::optional<Data> slotShowableDataList;
    Listener eventListener;
};

/// The grid itself: its visible rows and one spare row are reused in a circle.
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
    int curStartRowIndex = -1; // index of the first visible item; -1 refills all slots
};
