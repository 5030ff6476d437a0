#include "features/items/use/mail/MailUI.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "features/items/use/mail/MailSlot.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/framework/windows/Follow.h"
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
    list.scrollArea->OnScroll.Add(this, [this](auto&&) {
        if (hasNewer) AskForNewer();
    });
    receiveAllButton->OnClick.Add(this, &MailUI::OnClickReceiveAll);
    Follow(this, [] { return static_cast<int64_t>(Clock::RealTime()) / 60; }, [this] {
        CountDown();
        GenerateGiftSlot();
    });
}

void MailUI::Init(const OpenRequest& data, bool) {
    OrvaneUIControl::Init(data, true);
    const std::pair<const AlarmContentsType*, void (MailUI::*)(bool)> alarms[] = {
        {AlarmContentsType::MAIL_GIFT, &MailUI::OnGiftAlarm},
        {AlarmContentsType::MAIL_BUDDY, &MailUI::OnBuddyAlarm},
        {AlarmContentsType::MAIL_TICKET, &MailUI::OnTicketAlarm}};
    for (const auto& [alarm, listener] : alarms) {
        ContentsAlarm::Remove(alarm, this, listener); // this handler may remain from the last time the window was open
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
    if (IsRefreshing()) return; // the current request will include the new letter
    hasNewer = true;
    AskForNewer();
}

/// Loads new letters without blocking the player's input, and only if the list is at its top, so that it doesn't jump.
void MailUI::AskForNewer() {
    const NonBlockingRequests nonBlocking;
    if (list.scrollArea->Value() <= 0 && !IsRefreshing()) AskForPage(1);
}

void MailUI::OnChangeViewType() {
    const int chosen = viewTypeToggleGroup->SelectedIndex();
    SetNewIcon(currentView, false);
    if (chosen < 0 || MailViewType(chosen) == currentView) return;
    currentView = MailViewType(chosen);
    showsRest = false;
    Refresh();
}

// List.

void MailUI::Refresh() {
    hasNewer = false;
    AskForPage(1);
}

void MailUI::AskForPage(int page) {
    askedPage = page;
    const auto come = [this, page, asked = ++request, key = asking.Close()](bool isSuccess, const Record& reply,
                                                                            const ResultCode*) {
        if (asked != request) return;
        asking.Open();
        const bool readsOn = page == 1 && hasNewer && list.scrollArea->Value() > 0;
        if (isSuccess && !readsOn) TakePage(*reply, page == 1);
    };
    if (page == 1) ++*mailboxVisits;
    const Record wanted = Keys({{"1", static_cast<int16_t>(page)}, {"2", static_cast<uint8_t>(currentView)}});
    Protocol::REQUEST_MAIL_LIST->Send(wanted, Bound(this, come));
}

void MailUI::TakePage(const GSObject& reply, bool isFirst) {
    const RecordReader read("the mailbox", reply);
    std::vector<GiftData> page;
    for (const Record& letter : read.Objects("1"))
        page.push_back(currentView == MAIL_GIFT_LIST_VIEW     ? GiftData(LetterGiftData(*letter))
                       : currentView == MAIL_TICKET_LIST_VIEW ? GiftData(TicketGiftData(*letter))
                                                              : GiftData(BuddyPointGiftData(*letter)));
    CountDown(); // for the letters that are already in the list
    if (isFirst) {
        letters.Refresh();
        hasNewer = false;
    }
    letters.AddPage(std::move(page), read.Get<uint8_t>("2") == 1);
    takesPage = true;
    if (read.Has("3")) ContentsAlarm::ApplyAlarms(ServerAlarmType::User, read.Get<int>("3"));
    takesPage = false;
    GenerateGiftSlot();
    if (!isFirst) return;
    list.scrollArea->SetValue(0);
    if (std::exchange(showsRest, false)) ShowWhatStays();
}

/// Updates the remaining time of the letters, and removes expired ones.
void MailUI::CountDown() {
    const double now = Clock::RealTime(), passed = now - std::exchange(countedAt, now);
    for (GiftData& each : letters.all) each.insert_dt -= static_cast<int64_t>(passed * 1000);
    std::erase_if(letters.all, [](const GiftData& each) { return each.insert_dt <= 0; });
}

void MailUI::CheckScroll() {
    const Kit2dUIScrollableArea& area = *list.scrollArea;
    const float end = area.ContentLength() - area.VisibleAreaLength();
    if (letters.nextPageExist && asking.IsOpen() && area.contentContainer->LocalPosition().y >= end - 0.01f)
        AskForPage(letters.currentPageNumber);
}

void MailUI::GenerateGiftSlot() {
    list.Show(letters.all, Bound(this, [this](const GiftData& pressed) { OnPressedReceiveButton(pressed); }));
    receiveAllMask->SetActive(letters.all.empty() || currentView == MAIL_TICKET_LIST_VIEW);
}

void MailUI::removeGiftData(int64_t serial) {
    letters.Remove(serial);
    GenerateGiftSlot();
    if (!letters.all.empty()) return;
    SetNewIcon(currentView, false);
    if (letters.nextPageExist && asking.IsOpen()) AskForPage(letters.currentPageNumber);
}
