#include "features/items/use/mail/MailUI.h"

#include "engine/BoxCollider.h"
#include "engine/Fields.h"
#include "features/items/use/mail/MailSlot.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/badges/ContentsAlarm.h"
#include "user/badges/InducingObject.h"
#include "user/goods/Letters.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(MailUI);

void MailUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("viewTypeToggleGroup", viewTypeToggleGroup);
    f("newIcons", newIcons);
    list.NameFields(f, "scrollableArea");
    f("dropScroll", dropScroll);
    f("receiveAllButton", receiveAllButton);
    f("receiveAllMask", receiveAllMask);
    f("dropInvenPopUp", dropInvenPopUp);
    f("effectPlace", effectPlace);
    f.Action("OnClickPetInven", &MailUI::OnClickPetInven);
    f.Action("OnClickItemInven", &MailUI::OnClickItemInven);
    f.Action("OnClickGoToMyRoom", &MailUI::OnClickGoToMyRoom);
    f.Action("OnClickAccept", &MailUI::OnClickAccept);
}

void MailUI::OnWake() {
    viewTypeToggleGroup->OnChange.Add(this, [this](auto) { OnChangeViewType(); });
    list.scrollArea->OnScrollRelease.Add(this, &MailUI::CheckScroll);
    list.scrollArea->OnScroll.Add(this, [this](const auto& area) {
        if (hasNewer && area->Value() <= 0) Refresh();
    });
    receiveAllButton->OnClick.Add(this, &MailUI::OnClickReceiveAll);
}

void MailUI::Init(const OpenRequest& data, bool) {
    OrvaneUIControl::Init(data, true);
    const std::pair<const AlarmContentsType*, void (MailUI::*)(bool)> alarms[] = {
        {AlarmContentsType::MAIL_GIFT, &MailUI::OnGiftAlarm},
        {AlarmContentsType::MAIL_BUDDY, &MailUI::OnBuddyAlarm},
        {AlarmContentsType::MAIL_TICKET, &MailUI::OnTicketAlarm}};
    for (const auto& [alarm, listener] : alarms) {
        ContentsAlarm::Remove(alarm, this, listener); // from the last opening
        ContentsAlarm::On(alarm, this, listener);
    }
    Refresh();
}

void MailUI::SetScreen(const OpenRequest& data) {
    const UIScreen* screen = data ? data->screen : UIScreen::GAME_POPUP_MAIL_GIFT;
    const UIScreen* const tabs[] = {UIScreen::GAME_POPUP_MAIL_GIFT, UIScreen::GAME_POPUP_MAIL_FRIEND,
                                    UIScreen::GAME_POPUP_MAIL_TICKET};
    const auto* found = std::ranges::find(tabs, screen);
    const int tab = found == std::end(tabs) ? 0 : static_cast<int>(found - tabs);
    currentView = MailViewType(tab);
    viewTypeToggleGroup->SetSelectedIndex(tab);
    dropInvenPopUp->SetActive(false);
}

void MailUI::Close() {
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    OrvaneUIControl::Close();
}

bool MailUI::OnClickBackBtn() {
    dropInvenPopUp->ActiveSelf() ? OnClickAccept() : Close();
    return false;
}

void MailUI::OnDestroy() {
    ReleaseSlots(dropSlotList);
    OrvaneUIControl::OnDestroy();
}

void MailUI::SetNewIcon(MailViewType tab, bool value) { newIcons.at(static_cast<size_t>(tab))->SetActive(value); }

void MailUI::OnAlarm(MailViewType tab, bool isNew) {
    SetNewIcon(tab, isNew);
    if (!isNew || tab != currentView || takesPage || isDestroyed()) return;
    if (list.scrollArea->Value() > 0) hasNewer = true; // he reads further down
    else Refresh();
}

void MailUI::OnChangeViewType() {
    const int chosen = viewTypeToggleGroup->SelectedIndex();
    SetNewIcon(currentView, false);
    if (chosen < 0 || MailViewType(chosen) == currentView) return;
    currentView = MailViewType(chosen);
    showsRest = false;
    Refresh();
}

// The list.

void MailUI::Refresh() {
    hasNewer = false;
    request++;
    currentPage = 0;
    isHaveNextPage = false;
    giftDataList.clear();
    AskForPage(1);
}

void MailUI::AskForPage(int page) {
    const auto come = [this, asked = request](bool isSuccess, const Record& reply, const ResultCode*) {
        if (isSuccess && asked == request) TakePage(*reply);
    };
    Protocol::REQUEST_MAIL_LIST->Send(
        Keys({{"1", static_cast<int16_t>(page)}, {"2", static_cast<uint8_t>(currentView)}}), Bound(this, come));
}

void MailUI::TakePage(const GSObject& reply) {
    const RecordReader read("the mailbox", reply);
    for (const Record& letter : read.Objects("1")) {
        const GiftData gift = currentView == MAIL_GIFT_LIST_VIEW     ? GiftData(LetterGiftData(*letter))
                              : currentView == MAIL_TICKET_LIST_VIEW ? GiftData(TicketGiftData(*letter))
                                                                     : GiftData(BuddyPointGiftData(*letter));
        // Newer letters push the last ones of a page onto the next.
        if (!std::ranges::count(giftDataList, gift.seq, &GiftData::seq)) giftDataList.push_back(gift);
    }
    currentPage++;
    isHaveNextPage = read.Get<uint8_t>("2") == 1;
    takesPage = true;
    if (read.Has("3")) ContentsAlarm::ApplyAlarms(ServerAlarmType::User, read.Get<int>("3"));
    takesPage = false;
    GenerateGiftSlot();
    if (currentPage > 1) return;
    list.scrollArea->SetValue(0);
    if (std::exchange(showsRest, false)) ShowWhatStays();
}

void MailUI::CheckScroll() {
    const Kit2dUIScrollableArea& area = *list.scrollArea;
    const float end = area.ContentLength() - area.VisibleAreaLength();
    if (!isHaveNextPage || area.contentContainer->LocalPosition().y < end - 0.01f) return;
    isHaveNextPage = false;
    AskForPage(currentPage + 1);
}

void MailUI::GenerateGiftSlot() {
    list.Show(giftDataList, Bound(this, [this](const GiftData& pressed) { OnPressedReceiveButton(pressed); }));
    receiveAllMask->SetActive(giftDataList.empty() || currentView == MAIL_TICKET_LIST_VIEW);
}

void MailUI::removeGiftData(int64_t serial) {
    std::erase_if(giftDataList, [serial](const GiftData& letter) { return letter.seq == serial; });
    GenerateGiftSlot();
    if (!giftDataList.empty()) return;
    SetNewIcon(currentView, false);
    if (!std::exchange(isHaveNextPage, false)) return;
    AskForPage(currentPage + 1);
}
