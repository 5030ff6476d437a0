#include "game/hud/notices/Notification_Middle2.h"

#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/badges/InducingObject.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(Notification_Middle2);

void Notification_Middle2::Init() {
    button->OnClick.Add(this, [this] { skip = true; });
}

void Notification_Middle2::PutItem(const GiftData& gift) { put.push_back(gift); }

void Notification_Middle2::TakePut(Notification_Middle2& from) {
    for (const GiftData& gift : std::exchange(from.put, {})) AddSlot(gift);
}

void Notification_Middle2::Forget() {
    put.clear();
    ReleaseSlots();
}

void Notification_Middle2::AddSlot(const GiftData& gift) {
    const auto slot = SlotPoolManager::Instance()->GetInstance(CommonSlotTemplate());
    if (!slot) return;
    slot->SetParent(alarmBoxGO);
    slot->Init(std::optional(gift), CommonUtil::GetGiftDataToName(gift));
    slot->SetActive(false);
    notiSlots.push_back(slot);
}

void Notification_Middle2::ReleaseSlots(size_t count) {
    const auto end = notiSlots.begin() + static_cast<ptrdiff_t>(std::min(count, notiSlots.size()));
    for (const auto& slot : std::span(notiSlots.begin(), end)) SlotPoolManager::Instance()->RemoveInstance(slot);
    notiSlots.erase(notiSlots.begin(), end);
}

// Tells how many it shows.
size_t Notification_Middle2::ShowPage() {
    constexpr float aboveNames = -2.2f;
    std::erase_if(notiSlots, [](const auto& slot) { return !slot; }); // the pools may have been made anew
    const int count = std::min(static_cast<int>(notiSlots.size()), IsUpright() ? uprightSize : size);
    for (int i = 0; i < count; i++) {
        notiSlots[i]->Object().SetLocalPosition({spacing * static_cast<float>(2 * i + 1 - count), aboveNames, -0.1f});
        notiSlots[i]->SetActive(true);
    }
    return count;
}

/// Who draws again and again isn't shown all of it long after.
float Notification_Middle2::TimeOf(const NotificationInfo& info) const {
    constexpr float hurried = 1;
    return kind == NoticeTurn::News || alarmQue.empty() ? info.showTime : std::min(info.showTime, hurried);
}

Routine Notification_Middle2::alarmCoroutine() {
    while (!alarmQue.empty()) {
        const NoticeTurn turn(kind);
        while (!turn.HasCome() && !alarmQue.empty()) co_yield nullptr;
        if (alarmQue.empty()) break; // it told of a place that has been left
        NotificationInfo& info = TakeNext();
        alarmBoxGO->SetActive(true);
        SetDetailDisplay(info);
        while (const size_t shown = info.showTime > 0 ? ShowPage() : 0) {
            skip = false;
            for (float elapsed = 0; elapsed < TimeOf(info) && !skip; elapsed += ShowInTurn(turn)) co_yield nullptr;
            ReleaseSlots(shown);
        }
        alarmBoxGO->SetActive(false);
        ReleaseSlots();
        if (!EndCurrent()) co_return;
    }
    Finish();
}

void Notification_Middle2::SetDetailDisplay(NotificationInfo& info) {
    if (info.text1.empty()) InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    title->SetText(info.text1.empty() ? cText::GetText(PurchaseTexts::ReceivedByMail) : info.text1);
}

void Notification_Middle2::NameFields(Fields& f) {
    NotificationBase::NameFields(f);
    f("title", title);
    f("button", button);
    f("size", size);
    f("uprightSize", uprightSize);
    f("spacing", spacing);
}
