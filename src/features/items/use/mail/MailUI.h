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

/// The mailbox: tabs for gifts, friendship points and tickets. More letters are loaded while the player scrolls. Gifts
/// for which there is no room stay here, and a popup with them leads to the bags.
class MailUI : public OrvaneUIControl {
public:
    enum class MailViewType : uint8_t { MAIL_GIFT_LIST_VIEW, MAIL_FRIENDSHIP_LIST_VIEW, MAIL_TICKET_LIST_VIEW };
    using enum MailViewType;

    void Refresh(); // loads page 1 again, and ignores replies to older requests

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override; // first closes the popup about lack of room, if it is open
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

    // Receiving gifts (MailUIReceiving.cpp). They are added to the account even if the window has closed.
    void OnPressedReceiveButton(const GiftData& letter);
    bool HasRoomFor(const GiftData& letter) const;
    void ReceiveFurniture(const GiftData& letter);
    void SendReceiveGiftReq(const GiftData& letter);
    void SendReceiveBuddyPointReq(const GiftData& letter);
    void SendReceivTicketReq(const GiftData& letter);
    void OnClickReceiveAll();
    void SendReceiveAllGiftReq();
    void SendReceiveAllBuddyPointReq();

    void ShowWhatStays(); // opens the popup about lack of room, with the tab's letters
    // calls ShowWhatStays after the player has received all gifts, once the list has been reloaded
    void ShowRest();
    void OnClickAccept();
    void OnClickPetInven();
    void OnClickItemInven();
    void OnClickGoToMyRoom();
    void SetNewIcon(MailViewType tab, bool value);
    // Server notifications about a tab. If the tab is visible, its new letters are loaded.
    void OnAlarm(MailViewType tab, bool isNew);
    void OnGiftAlarm(bool isNew) { OnAlarm(MAIL_GIFT_LIST_VIEW, isNew); }
    void OnBuddyAlarm(bool isNew) { OnAlarm(MAIL_FRIENDSHIP_LIST_VIEW, isNew); }
    void OnTicketAlarm(bool isNew) { OnAlarm(MAIL_TICKET_LIST_VIEW, isNew); }

    MailViewType currentView = MAIL_GIFT_LIST_VIEW;
    AnswerLock asking;      // request for a page
    int askedPage = 0;      // last page requested
    int request = 0;        // number of requests so far
    bool takesPage = false; // true while a page is processed: notifications that it contains are ignored
    bool hasNewer = false;  // new letters to load when the player scrolls to the top
    bool showsRest = false; // call ShowRest when the list has loaded
    PagedList<GiftData, &GiftData::seq> letters;
    double countedAt = 0; // time of the last CountDown()
    RowList<MailSlot> list;
    std::vector<Ref<CommonSlot>> dropSlotList;
    RequestGuard guard;

    Ref<Kit2dUIToggleButtonGroup> viewTypeToggleGroup;
    std::vector<Ref<SceneObject>> newIcons;
    Ref<Kit2dUIScrollableArea> dropScroll;
    Ref<Kit2dUIItem> receiveAllButton;
    Ref<SceneObject> receiveAllMask, dropInvenPopUp, effectPlace;
};
