#include "features/events/board/EventBoardUI.h"

#include "features/events/board/pages/EventBoardWindow.h"
#include "game/Window.h"
#include "game/events/EventManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/data/texts/ValueTexts.h"
#include "user/badges/InducingObject.h"

COMPONENT(EventBoardListSlot);
COMPONENT(EventBoardUI);

using enum E_GAME_EVENT_TYPE;

// List.

void EventBoardListSlot::NameFields(Fields& f) {
    f("title", title);
    f("newIcon", newIcon);
    f("upBg", upBg);
    f("downBg", downBg);
    f("uiItem", uiItem);
}

void EventBoardListSlot::OnWake() { uiItem->OnClick.Add(this, &EventBoardListSlot::OnClickEvent); }

void EventBoardListSlot::Init(std::shared_ptr<EventData> data) {
    Data = std::move(data);
    title->SetText(Data->eventName);
    newIcon->SetActive(Data->isConditionClear);
    SetChosen(false);
}

void EventBoardListSlot::SetChosen(bool on) {
    upBg->SetActive(!on);
    downBg->SetActive(on);
}

void EventBoardListSlot::OnClickEvent() {
    if (click) click(this);
    SetChosen(true);
    EventManager::Instance()->HideNewIcon(Data);
    newIcon->SetActive(false);
}

// Board.

static const char* PageOf(E_GAME_EVENT_TYPE kind) {
    static const std::pair<E_GAME_EVENT_TYPE, const char*> pages[] = {
        {Basic, "Basic"}, {Make, "Make"}, {Goal, "Goal"}, {BoxGacha, "Box"}, {CafeLink, "Link"},
        {AccumulatedCharge, "Charge"}, {Payback, "Payback"}, {BlueDiaPayback, "BluePayback"},
        {CashShopPetDrop, "Drop"}, {CashShopItemDrop, "Drop"}, {CashShopCostumeDrop, "Drop"},
        {AllocationLoginBonus, "Allocation"},
    };
    const auto found = std::ranges::find(pages, kind, &std::pair<E_GAME_EVENT_TYPE, const char*>::first);
    return found == std::end(pages) ? nullptr : found->second;
}

void EventBoardUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("days", days);
    f("noEvent", noEvent);
    f("slotTemplate", slotTemplate);
    f("scroll", scroll);
    f("windowsRoot", windowsRoot);
}

void EventBoardUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::EVENT);
    EventManager::Instance()->Init();
    OrvaneUIPopup::Init(data, bInitLocalPos);
    ShowDays("");
    noEvent->Object().SetActive(false);
    InitEventSlot();
}

void EventBoardUI::InitEventSlot() {
    const auto events = EventManager::Instance();
    events->InitedEvent.Remove(this, &EventBoardUI::InitEventSlot);
    if (!events->isInited) return events->InitedEvent.Add(this, &EventBoardUI::InitEventSlot);
    for (const auto& event : events->SortedEventDataList) {
        const auto slot = eventSlotList.emplace_back(Instantiate(slotTemplate, scroll->contentContainer));
        slot->click = [this](Ref<EventBoardListSlot> clicked) { SlotClickEvent(clicked); };
        slot->Init(event);
    }
    noEvent->Object().SetActive(eventSlotList.empty());
    if (!eventSlotList.empty()) eventSlotList.front()->OnClickEvent();
    ReservedChangeShop();
}

void EventBoardUI::SlotClickEvent(Ref<EventBoardListSlot> slot) {
    if (curSlot) curSlot->SetChosen(false);
    if (curWindow) curWindow->Hide();
    curSlot = slot;
    curWindow = GetSlotWindow(slot->Data);
    ShowDays("");
    if (!curWindow) return;
    SetCurEventDays(*slot->Data);
    curWindow->Show();
}

Ref<EventBoardWindow> EventBoardUI::GetSlotWindow(const std::shared_ptr<EventData>& data) {
    for (const auto& made : eventWindowList)
        if (made->Data()->seq == data->seq) return made;
    const char* page = PageOf(data->eventType);
    if (!page) return nullptr;
    const auto made = Instantiate(Resources::Load<SceneObject>(std::string("Events/Board/") + page), windowsRoot)
                          ->Get<EventBoardWindow>();
    made->Object().SetLayerOfTree(Object().layer);
    made->closeEvent = Bound(this, [this] { Close(); });
    made->Init(data);
    return eventWindowList.emplace_back(made);
}

void EventBoardUI::SetCurEventDays(const EventData& data) {
    constexpr int lastHourText = 900003, daysText = 900015;
    const TimeSpan left = data.endTIme - ServerTime();
    ShowDays(left.TotalHours() < 1         ? Format(cText::GetText(lastHourText), 1)
             : left.Days() && left.Hours() ? Format(cText::GetText(daysText), left.Days(), left.Hours())
                                           : TimeWords::Filled(ValueTexts::TimeLeft, left));
}

void EventBoardUI::ShowDays(const std::string& text) {
    days->SetText(text);
    days->Object().Parent()->SetActive(!text.empty()); // including the background
}

void EventBoardUI::ChangeShop(ShopTabType eventSeq) {
    reservedChangeShopId = static_cast<int>(eventSeq);
    if (EventManager::Instance()->isInited) ReservedChangeShop();
}

void EventBoardUI::ReservedChangeShop() {
    if (reservedChangeShopId < 0) return;
    const auto slot =
        std::ranges::find(eventSlotList, reservedChangeShopId, [](const auto& each) { return each->Data->seq; });
    if (slot == eventSlotList.end()) return;
    reservedChangeShopId = -1;
    (*slot)->OnClickEvent();
}

void EventBoardUI::Close() {
    for (const auto& page : eventWindowList)
        if (page) page->Hide();
    OrvaneUIPopup::Close();
}
