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

void Notification_Middle2::Forget() {
    put.clear();
    ReleaseSlots();
}

void Notification_Middle2::ReleaseSlots() {
    for (const auto& slot : std::exchange(notiSlots, {}))
        // does nothing if the pools were recreated in the meantime
        if (slot) SlotPoolManager::Instance()->RemoveInstance(slot);
}

/// Shows the next page, including rewards that have arrived since the previous one.
bool Notification_Middle2::ShowPage(int) {
    constexpr float aboveNames = -2.2f;
    ReleaseSlots();
    skip = false;
    std::vector<GiftData>& gains = curMainlyShowingAlarm->gains;
    for (NotificationInfo& each : alarmQue)
        if (each.worth.IsWorthTelling()) std::ranges::move(std::exchange(each.gains, {}), std::back_inserter(gains));
    const int count = std::min(static_cast<int>(gains.size()), IsUpright() ? uprightSize : size);
    for (int i = 0; i < count; i++) {
        const auto slot = SlotPoolManager::Instance()->GetInstance(CommonSlotTemplate());
        if (!slot) return false;
        notiSlots.push_back(slot);
        slot->SetParent(alarmBoxGO);
        slot->Init(std::optional(gains[i]), CommonUtil::GetGiftDataToName(gains[i]));
        slot->Object().SetLocalPosition({spacing * static_cast<float>(2 * i + 1 - count), aboveNames, -0.1f});
    }
    gains.erase(gains.begin(), gains.begin() + count);
    return count > 0;
}

/// Returns how long a page is shown. Shorter if many are waiting, as when a player draws repeatedly or empties a full
/// mailbox.
float Notification_Middle2::PageSeconds() const {
    constexpr float hurried = 1;
    constexpr int pagesInPeace = 2; // if more pages than this are waiting, they are shown faster
    const float seconds = curMainlyShowingAlarm->showTime;
    const bool isLong = std::ssize(curMainlyShowingAlarm->gains) > pagesInPeace * size || !alarmQue.empty();
    return skip ? 0 : kind != NoticeTurn::News && isLong ? std::min(seconds, hurried) : seconds;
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
