#include "features/shop/npc/ReBuySlotTemplate.h"

#include "game/Window.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(ReBuySlotTemplate);

void ReBuySlotTemplate::NameFields(Fields& f) {
    f("productNameText", productNameText);
    f("payText", payText);
    f("slotPos", slotPos);
    f.Action("CallBindAction", &ReBuySlotTemplate::CallBindAction);
}

void ReBuySlotTemplate::SetData(const RebuyProductSlotData& entry) {
    data = entry;
    SlotIn(productSlot, slotPos).Init(data.bindData.Data);
    productNameText->SetText(data.bindData.Data->GetName());
    payText->SetText(FormatNumber(data.bindData.SellPrice, "n0"));
}

void ReBuySlotTemplate::CallBindAction() {
    const RebuyProductSlotData touched = data; // copied, since the list may reuse this row
    if (touched.bindAction) touched.bindAction(touched);
}

void ReBuySlotTemplate::OnDestroy() { ReleaseSlot(productSlot); }
