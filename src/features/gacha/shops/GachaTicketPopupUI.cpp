#include "features/gacha/shops/GachaTicketPopupUI.h"

#include "features/detail/CommonDetail.h"
#include "game/Window.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"
#include "user/slots/UserItemSlot.h"

COMPONENT(GachaTicketPopupUI);

void GachaTicketPopupUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("slotListUI", slotListUI);
}

void GachaTicketPopupUI::SetScreen(const OpenRequest&) {
    constexpr int tabText = 261095, leastSlots = 15;
    std::vector<SlotListUI::Data> boxes;
    for (const auto& item : OwnData().CharItemInfo.UserItemList())
        if (item->m_Data && item->m_Data->m_eItemBaseType == ItemBaseType::RAND_ITEM)
            boxes.push_back(std::make_shared<UserItemSlot>(item));
    slotListUI->SetTabViews({cText::GetText(tabText)});
    slotListUI->onClickSlot = [this](const SlotListUI::Data& data) {
        if (const auto slot = std::dynamic_pointer_cast<UserItemSlot>(data)) OnClickSlot(slot);
    };
    slotListUI->onClickCloseButton = [this] { Close(); };
    slotListUI->SetActiveCloseButton(true);
    slotListUI->SetShowingSlots(boxes, leastSlots);
}

void GachaTicketPopupUI::OnClickSlot(const std::shared_ptr<UserItemSlot>& slot) {
    const bool isSame = curSelectedSlot == slot;
    Deselect();
    if (isSame) return CommonDetail::Instance()->Hide();
    curSelectedSlot = slot;
    slotListUI->ChangeSelection(slot, true);
    CommonDetailViewSetting setting;
    if (!IsUpright()) setting.SetPosition(slotListUI->Object().Position() + Vector3(-55, 0, 0));
    setting.hasCloseButton = false;
    setting.AddButton(true, setting.Text, true, cText::GetText(ButtonTexts::Use));
    CommonDetail::Instance()->Show(slot->ItemData, setting, Bound(this, [this](const CommonDetailEvent& event) {
                                       CommonDetailEventHandler(event);
                                   }));
}

void GachaTicketPopupUI::CommonDetailEventHandler(const CommonDetailEvent& event) {
    if (event.eventType == CommonDetailEvent::Close) Deselect();
    if (event.eventType != CommonDetailEvent::UserCustom || !curSelectedSlot) return;
    const auto item = curSelectedSlot->ItemData;
    Close();
    item->ItemConsumer->Use();
}

void GachaTicketPopupUI::Deselect() {
    if (const auto slot = std::exchange(curSelectedSlot, nullptr)) slotListUI->ChangeSelection(slot, false);
}

void GachaTicketPopupUI::Close() {
    Deselect();
    CommonDetail::Instance()->Hide();
    OrvaneUIControl::Close();
}
