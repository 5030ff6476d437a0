/*
 * Shows a box of prizes as a page of the board, with tickets spent on each draw. Init builds a row
 * for each event detail and shows the ticket and the final prize, which don't change afterwards.
 * Refresh fills in what depends on the box state in EventManager and on the tickets held. It runs
 * at the end of Init, on two EventManager events, when the bag state changes and when the page is
 * enabled. A draw only sends a request: no count is changed here, so the page shows the result at
 * a later Refresh.
 */
#include "features/events/board/pages/EventBoardWindow.h"
#include "game/Window.h"
#include "game/events/EventManager.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/items/OwnBag.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonUtilRewards.h"

/// A kind of prize in the box, and how many of it have been drawn.
class BoxGachaRewardTemplate : public Component {
public:
    void Init(const EventDetailData& detail) {
        // Used in Refresh as a zero-based index into eventRewardCnt, so a row finds its count
        // whatever its place in the list.
        pos = detail.DetailSeq;
        maxCount = detail.DetailValue;
        // The position and the maximum are already stored, so a detail without gifts still shows
        // its count.
        if (detail.GiftDatas.empty()) return;
        nameTMesh->SetText(CommonUtil::GetGiftDataToNameAndCount(detail.GiftDatas.front()));
        item->Show(std::vector{detail.GiftDatas.front()});
    }
    void Refresh(const BoxEventInfo& box) {
        // The size is compared as a signed number. A position outside the counts shows 0: with
        // three counts, position 3 and a maximum of 10, the text is 0/10.
        const bool isCounted = pos >= 0 && pos < std::ssize(box.eventRewardCnt);
        countTMesh->SetText(Format("{0}/{1}", isCounted ? box.eventRewardCnt[pos] : 0, maxCount));
    }
    void NameFields(Fields& f) override {
        f("nameTMesh", nameTMesh);
        f("countTMesh", countTMesh);
        f("item", item);
    }

private:
    int pos = 0, maxCount = 0;
    Ref<CustomTextMesh> nameTMesh, countTMesh;
    Ref<GiftSlots> item;
};

// The two kinds of ticket get a fixed text; other gifts get the name from their data.
static std::string NameOfLast(const GiftData& gift) {
    constexpr int petTicketText = 320009, itemTicketText = 320010;
    if (gift.Kind() == E_GIFT_TYPE::ITEM_TICKET) return cText::GetText(itemTicketText);
    if (gift.Kind() == E_GIFT_TYPE::PET_TICKET) return cText::GetText(petTicketText);
    return CommonUtil::GetGiftDataToName(gift);
}

/// A box of prizes. The nth draw costs n tickets.
class EventBoardBoxGacha : public EventBoardWindow {
public:
    void Init(const std::shared_ptr<EventData>& event) override {
        // Must come first: it sets `data`, which Refresh reads through TicketId.
        EventBoardWindow::Init(event);
        const auto& box = static_cast<const BoxGachaEventData&>(*event);
        const GiftData ticket(E_GIFT_TYPE::ITEM, box.ticketId, 1),
            last(box.clearRewardType, box.clearRewardId, box.clearRewardCount);
        ticketNameTMesh->SetText(CommonUtil::GetGiftDataToName(ticket));
        ticketSlot->Show(std::vector{ticket});
        finalRewardName->SetText(NameOfLast(last));
        finalRewardSlot->Show(std::vector{last});
        for (const EventDetailData& detail : box.details)
            prizes.emplace_back(Instantiate(rewardTemplate, scrollArea->contentContainer))->Init(detail);
        Refresh();
    }
    void OnWake() override {
        useTicketBtn->Init(this, &EventBoardBoxGacha::OnClickGetBtn);
        EventManager::Instance()->OnRefreshBoxGacha.Add(this, &EventBoardBoxGacha::Refresh);
        EventManager::Instance()->InitedEvent.Add(this, &EventBoardBoxGacha::Refresh);
        Follow(this, [] { return OwnBagState(); }, &EventBoardBoxGacha::OnEnable);
    }
    void OnEnable() override {
        // `data` is null until Init, and Refresh needs it for the ticket's id. A change of the bag
        // also comes through here, so it is covered by the same check.
        if (data) Refresh();
    }
    void NameFields(Fields& f) override {
        EventBoardWindow::NameFields(f);
        f("useTicketBtn", useTicketBtn);
        f("ticketNameTMesh", ticketNameTMesh);
        f("remainTMesh", remainTMesh);
        f("ticketSlot", ticketSlot);
        f("scrollArea", scrollArea);
        f("rewardTemplate", rewardTemplate);
        f("finalRewardName", finalRewardName);
        f("finalRewardPercent", finalRewardPercent);
        f("finalRewardSlot", finalRewardSlot);
    }

private:
    int TicketId() const { return static_cast<const BoxGachaEventData&>(*data).ticketId; }
    // The price of the next draw in tickets: after 4 draws it is 5. Without box data it is 1, the
    // price of a first draw.
    static int Price() {
        return EventManager::Instance()->boxEventInfo ? EventManager::Instance()->boxEventInfo->totalGachaCnt + 1 : 1;
    }

    void Refresh() {
        const auto events = EventManager::Instance();
        if (!events->boxEventInfo) return;
        const int held = OwnData().CharItemInfo.GetUserItemCount(TicketId()),
                  drawn = events->boxEventInfo->totalGachaCnt;
        // The color before the held count depends on whether it covers the price. With 4 draws
        // made and 3 tickets held, the text is 3/5 in the color for too few.
        remainTMesh->SetText(
            Format("{0}{1}[/c][089f089f]/{2}[/c]", held < Price() ? "[f00ff00f]" : "[089f089f]", held, Price()));
        // Two separate conditions: too few tickets hide the button, while reaching the maximum
        // number of draws blocks it.
        useTicketBtn->SetActive(held >= Price());
        useTicketBtn->SetBlock(drawn >= events->maxBoxGachaCnt);
        finalRewardPercent->SetText(Format("{0}/{1}", drawn, events->maxBoxGachaCnt));
        for (const auto& prize : prizes) prize->Refresh(*events->boxEventInfo);
    }

    /// Uses up the smallest stacks first.
    void OnClickGetBtn() {
        if (DoubleTap::IsSecondHalf()) return; // a second draw would cost more
        std::vector<std::pair<int, int64_t>> stacks;
        for (const auto& stack : OwnData().CharItemInfo.GetUserItems(TicketId()))
            stacks.emplace_back(stack->m_nItemCount, stack->m_nNo);
        // Pairs are compared by size first, then by serial number, so stacks of equal size have a
        // fixed order.
        std::ranges::sort(stacks);
        std::vector<int64_t> used;
        int count = 0;
        for (const auto& [size, serial] : stacks) {
            // Checked before a stack is added, so no more stacks are taken than needed. At a price
            // of 5, stacks of 4, 1 and 2 are sorted to 1, 2, 4; the sum goes 1, 3, 7, and all
            // three are used.
            if (count >= Price()) break;
            used.push_back(serial);
            count += size;
        }
        // The sum may exceed the price, so the price is sent along with the stacks. If all stacks
        // together are too few, nothing is sent.
        if (count >= Price()) EventManager::Instance()->RequestBoxGacha(used, static_cast<int16_t>(Price()), {});
    }

    std::vector<Ref<BoxGachaRewardTemplate>> prizes;
    Ref<CommonButton> useTicketBtn;
    Ref<CustomTextMesh> ticketNameTMesh, remainTMesh, finalRewardName, finalRewardPercent;
    Ref<GiftSlots> ticketSlot, finalRewardSlot;
    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<BoxGachaRewardTemplate> rewardTemplate;
};

/// A separate window for the box, which is still empty.
class BoxGachaEventPopup : public OrvaneUIPopup {};

COMPONENT(BoxGachaEventPopup);
COMPONENT(BoxGachaRewardTemplate);
COMPONENT(EventBoardBoxGacha);
