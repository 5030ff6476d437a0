/*
 * Shows a long list through a small set of reused slots. The view keeps the data and the listener
 * until it has a size, then creates the ring and passes both on. The ring works out how many slots
 * cover the window, then either lays out a short list once or, on each scroll event, moves slots
 * from one end to the other and refills only those that got a new item. A change of data or size
 * goes through UpdateScroll, which discards the old scroll position index.
 */
#include "user/slots/lists/CommonSlotListView.h"

#include "engine/Fields.h"
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"

COMPONENT(CommonSlotListView);
COMPONENT(CommonSlotListViewObject);

using Ring = CommonSlotListViewObject;
using Filling = CommonSlotListView::FillingType;
constexpr float pitch = Ring::SlotSize + Ring::SlotInterval;

void CommonSlotListView::NameFields(Fields& f) {
    IRectTransformedView::NameFields(f);
    f("fillingType", fillingType);
    f("axes", axes);
    f.Optional("viewObject", viewObject);
}

void CommonSlotListView::OnInit(Vector2 size) {
    instance =
        Instantiate(viewObject ? viewObject : Resources::Load<SceneObject>("Kit/SlotRing")->Get<Ring>(), &Object());
    instance->Object().SetLocalPosition({});
    instance->Init(size.x, size.y, fillingType, axes);
    instance->onClick = Bound(this, [this](CommonSlot::Showable data) {
        // Calls a copy, so a listener may replace itself through SetEventListner while it runs.
        if (const Listener tell = eventListener) tell(Event::OnClickSlot, data);
    });
    // Hands over data that was set before the ring existed.
    if (slotShowableDataList) instance->SetData(*slotShowableDataList);
}

void CommonSlotListView::OnSizeChanged(Vector2 size) { instance->SetSize(size.x, size.y); }

void CommonSlotListView::SetData(Data list) {
    slotShowableDataList = std::move(list);
    if (instance) instance->SetData(*slotShowableDataList);
}

void CommonSlotListView::UpdateSelection() {
    if (instance) instance->UpdateSelection();
}

void Ring::NameFields(Fields& f) { f("scroll", scroll); }

void Ring::Init(float size_x, float size_y, Filling filling, Axes axes) {
    // Init can run again, but the scroll handler must be added only once.
    if (!std::exchange(initialized, true)) scroll->OnScroll.Add(this, [this](const auto&) { UpdateSlotPos(); });
    fillingType = filling;
    // Must precede SetSize, which reads the axis to tell columns from rows.
    scroll->scrollAxes = axes;
    SetSize(size_x, size_y);
}

void Ring::SetData(CommonSlotListView::Data list) {
    slotShowableDataList = std::move(list);
    UpdateScroll();
}

void Ring::SetSize(float size_x, float size_y) {
    UpdateSlotPlacingInfo(size_x, size_y);
    UpdateScroll();
}

void Ring::UpdateSelection() {
    for (const auto& slot : slotList)
        slot->SetSelect(slot->m_ShowableData && slot->m_ShowableData->IsSelected.value_or(false));
}

void Ring::UpdateSlotPlacingInfo(float size_x, float size_y) {
    scroll->SetSize({size_x, size_y});
    const bool down = scroll->scrollAxes == Axes::YAxis;
    // The last column needs no gap after it, hence the added interval: a width of 53.5 gives 54.6
    // / 13.63, so 4 columns and not 3. At least 1 keeps the later divisions valid.
    columnCount = std::max(1, static_cast<int>(((down ? size_x : size_y) + SlotInterval) / pitch));
    // Rounds up and adds the spare row: a height of 60 gives 5 + 1 = 6 rows.
    rowCount = std::max(0, static_cast<int>(std::ceil((down ? size_y : size_x) / pitch))) + 1;
    slotCount = rowCount * columnCount;
    while (std::ssize(slotList) < slotCount) {
        slotList.push_back(Instantiate(CommonSlotTemplate(), scroll->contentContainer));
        SlotPoolManager::UpdateUIItem(slotList.back()->GetPoolButtonList());
        slotList.back()->FitTo(SlotSize * PixelsPerUnit);
        slotList.back()->SetActive(false);
    }
    for (size_t i = slotCount; i < slotList.size(); ++i) slotList[i]->SetActive(false);
}

void Ring::Place(CommonSlot& slot, int index, bool shown) {
    slot.SetActive(shown);
    // Centres the columns on 0: with 4 columns they sit at -1.5, -0.5, 0.5 and 1.5 pitches.
    const float across = (index % columnCount - (columnCount - 1) / 2.f) * pitch;
    const float along = index / columnCount * pitch + SlotSize / 2;
    slot.Object().SetLocalPosition(scroll->scrollAxes == Axes::YAxis ? Vector3{across, -along, 0}
                                                                     : Vector3{along, across, 0});
}

void Ring::Fill(CommonSlot& slot, int index) {
    if (index >= Count()) return slot.Init_TempSlot();
    const auto clicked = [this](Ref<CommonSlot> touched) {
        if (const auto tell = onClick) tell(touched->m_ShowableData);
    };
    slot.Init((*slotShowableDataList)[index], CommonSlot::OnSlot(Bound(this, clicked)));
}

void Ring::UpdateScroll() {
    if (!initialized || !slotShowableDataList) return;
    // Rounds up: 9 items in 4 columns make 3 lines.
    const int lines = (Count() + columnCount - 1) / columnCount;
    scroll->SetContentLength(std::max(0.f, lines * pitch - SlotInterval));
    // Forces a full refill, as the items or the number of slots may have changed.
    curStartRowIndex = -1;
    if (scroll->ContentLength() > scroll->VisibleAreaLength()) return UpdateSlotPos();

    // With 9 items, 4 columns and 6 rows, None shows 9 slots, LastRowOnly 12 and Maximum 16.
    const int padded = fillingType == Filling::Maximum ? std::max({1, rowCount - 2, lines}) : lines;
    const int shown = fillingType == Filling::None ? Count() : padded * columnCount;
    for (int i = 0; i < std::ssize(slotList); ++i) {
        Place(*slotList[i], i, i < shown);
        if (i < shown) Fill(*slotList[i], i);
    }
}

void Ring::UpdateSlotPos() {
    const float range = scroll->ContentLength() - scroll->VisibleAreaLength();
    if (!slotShowableDataList || range <= 0) return;
    const auto slotsIn = [&](float length) { return static_cast<int>(std::max(0.f, length) / pitch) * columnCount; };
    // A row is dropped as soon as only the gap below it is left: at offset 30 with 4 columns, 31.1
    // / 13.63 gives 2 rows, so start is 8.
    const int start = slotsIn(scroll->Value() * range + SlotInterval);
    const int before = std::exchange(curStartRowIndex, start);
    // Hides slots that are scrolled out of the window, and the spare row at the very end.
    const int first = slotsIn((scroll->Percent() - 1) * range);
    const int end = slotCount - (scroll->Value() == 1 ? columnCount : slotsIn(-scroll->Percent() * range));
    for (int i = 0; i < slotCount; ++i) {
        const int index = start + i;
        // An item keeps its slot while it stays in range. With 20 slots, going from start 0 to 4
        // puts items 20 to 23 into slots 0 to 3, and only those are refilled.
        CommonSlot& slot = *slotList[index % slotCount];
        Place(slot, index, i >= first && i < end);
        if (before < 0 || index < before || index >= before + slotCount) Fill(slot, index);
    }
}
