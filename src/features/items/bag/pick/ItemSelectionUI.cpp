#include "features/items/bag/pick/ItemSelectionUI.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(ItemSelectionUI);

void ItemSelectionUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("popupLabel", popupLabel);
    f("selectedCountText", selectedCountText);
    f("slotContainer", slotContainer);
    f("closeButton", closeButton);
    f("submitButton", submitButton);
    f("minusButton", minusButton);
    f("plusButton", plusButton);
    f("maxButton", maxButton);
    f("tol", tol);
    f("changePerSec", changePerSec);
}

void ItemSelectionUI::OnWake() {
    const auto reports = [this](Ref<Kit2dUIItem> button, Event event) {
        button->OnClick.Add(this, [this, event] { ViewEventHandler(event); });
    };
    reports(closeButton, Event::Close);
    reports(submitButton, Event::Submit);
    reports(maxButton, Event::Max);
    const auto repeats = [this](Ref<Kit2dUIItem> button, Event event) {
        button->OnDown.Add(this, [this, event] { Press(event); });
        button->OnUp.Add(this, [this, event] { Release(event); });
    };
    repeats(minusButton, Event::Minus);
    repeats(plusButton, Event::Plus);
}

void ItemSelectionUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    selectedItem = request.GetValue<Item>("item");
    maxCount = request.GetValue<std::function<int(int)>>("MaxCountManager")(selectedItem->m_nItemId());
    uiEventHandler = request.GetValue<Handler>("SUIEH");
    popupLabel->SetText(request.GetValue<std::string>("UILabel"));
    SlotIn(slot, slotContainer).Init(selectedItem);
    nowSelectedCount = 0;
    selectedCountText->SetText("0");
    pressedButtonEvent.reset();
}

void ItemSelectionUI::ViewEventHandler(Event event) {
    const int owned = selectedItem->m_nItemCount;
    switch (event) {
    case Event::Close: return Handler(uiEventHandler)(nullptr, 0);
    case Event::Submit: return Handler(uiEventHandler)(selectedItem, nowSelectedCount);
    case Event::Minus: nowSelectedCount = std::max(0, nowSelectedCount - 1); break;
    case Event::Plus: nowSelectedCount = std::min(owned, nowSelectedCount + 1); break;
    case Event::Max: nowSelectedCount = std::min(owned, maxCount); break;
    }
    selectedCountText->SetText(Format("{0:n0}", nowSelectedCount));
}

void ItemSelectionUI::Press(Event event) {
    if (pressedButtonEvent) return;
    pressedButtonEvent = event;
    pressingTime = fastInputTimer = 0;
}

void ItemSelectionUI::Release(Event event) {
    if (pressedButtonEvent != event) return;
    pressedButtonEvent.reset();
    if (pressingTime < tol) ViewEventHandler(event);
}

void ItemSelectionUI::OnFrame() {
    if (!pressedButtonEvent) return;
    pressingTime += Clock::DeltaTime();
    if (pressingTime <= tol) return;
    fastInputTimer += Clock::DeltaTime();
    if (fastInputTimer < 1 / changePerSec) return;
    fastInputTimer = 0;
    ViewEventHandler(*pressedButtonEvent);
}

void ItemSelectionUI::OnDestroy() {
    ReleaseSlot(slot);
    OrvaneUIPopup::OnDestroy();
}
