#pragma once
#include "ground/core/util/PagedList.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/net/AnswerLock.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/widgets/lists/RowList.h"

class CommonSlot;
class Kit2dUIItem;
class Kit2dUIToggleButtonGroup;
class MailSlot;

/// The mailbox: gifts, friendship points and tickets, each in pages that come as the list is scrolled. What has no room
/// stays, and a list of it leads to the bags.
class MailUI : public OrvaneUIControl {
public:
    enum class MailViewType : uint8_t { MAIL_GIFT_LIST_VIEW, MAIL_FRIENDSHIP_LIST_VIEW, MAIL_TICKET_LIST_VIEW };
    using enum MailViewType;

    void Refresh(); // from page 1; what older requests still bring is dropped

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override; // first the list of what has no room
    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    using Answer = RequestGuard::Answer;
    void OnChangeViewType();
    bool IsRefreshing() const { return !asking.IsOpen() && askedPage == 1; }
    void AskForNewer();
    void AskForPage(int page);
    void TakePage(const GSObject& reply, bool isFirst);
    void CountDown();
    void CheckScroll();
    void GenerateGiftSlot();
    void removeGiftData(int64_t serial);

    // Taking letters (MailUIReceiving.cpp). The account has what they bring even when the window has gone.
    void OnPressedReceiveButton(const GiftData& letter);
    bool HasRoomFor(const GiftData& letter) const;
    void ReceiveFurniture(const GiftData& letter);
    void SendReceiveGiftReq(const GiftData& letter);
    void SendReceiveBuddyPointReq(const GiftData& letter);
    void SendReceivTicketReq(const GiftData& letter);
    void OnClickReceiveAll();
    void SendReceiveAllGiftReq();
    void SendReceiveAllBuddyPointReq();

    void ShowWhatStays(); // for want of room: all letters of the tab
    void ShowRest();      // the same after all gifts were taken, once the list has come
    void OnClickAccept();
    void OnClickPetInven();
    void OnClickItemInven();
    void OnClickGoToMyRoom();
    void SetNewIcon(MailViewType tab, bool value);
    // What the server says of a tab. New letters of the one shown come into its list.
    void OnAlarm(MailViewType tab, bool isNew);
    void OnGiftAlarm(bool isNew) { OnAlarm(MAIL_GIFT_LIST_VIEW, isNew); }
    void OnBuddyAlarm(bool isNew) { OnAlarm(MAIL_FRIENDSHIP_LIST_VIEW, isNew); }
    void OnTicketAlarm(bool isNew) { OnAlarm(MAIL_TICKET_LIST_VIEW, isNew); }

    MailViewType currentView = MAIL_GIFT_LIST_VIEW;
    AnswerLock asking;      // for a page
    int askedPage = 0;      // the last one
    int request = 0;        // counts them
    bool takesPage = false; // the alarms that come with a list don't ask for it again
    bool hasNewer = false;  // letters than those of the list, which come once he is back at its top
    bool showsRest = false; // as soon as the list has come
    PagedList<GiftData, &GiftData::seq> letters;
    double countedAt = 0; // when the letters had as much time left as they say
    RowList<MailSlot> list;
    std::vector<Ref<CommonSlot>> dropSlotList;
    RequestGuard guard;

    Ref<Kit2dUIToggleButtonGroup> viewTypeToggleGroup;
    std::vector<Ref<SceneObject>> newIcons;
    Ref<Kit2dUIScrollableArea> dropScroll;
    Ref<Kit2dUIItem> receiveAllButton;
    Ref<SceneObject> receiveAllMask, dropInvenPopUp, effectPlace;
};
