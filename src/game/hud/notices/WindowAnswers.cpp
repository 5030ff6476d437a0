#include "game/hud/notices/WindowAnswers.h"

#include "game/hud/NotificationUI.h"
#include "game/hud/notices/Notification_Middle2.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "user/badges/Notices.h"

COMPONENT(WindowAnswers);

void WindowAnswers::NameFields(Fields& f) {
    f("lines", lines);
    f("gains", gains);
}

void WindowAnswers::OnWake() {
    Object().SetLocalPosition({0, 0, Depth});
    lines->Init();
    gains->Init();
}

void WindowAnswers::OnDisable() {
    if (!SlotPoolManager::Instance()) return; // at shutdown
    lines->QuitShowingCoroutine();
    gains->QuitShowingCoroutine();
    gains->Forget();
}

Ref<WindowAnswers> WindowAnswers::OverWindow() {
    const auto notices = NotificationUI::OfField();
    return notices && OrvaneUIManager::Instance()->IsActiveUIItem() ? notices->Object().GetInChildren<WindowAnswers>()
                                                                    : nullptr;
}

void WindowAnswers::ShowItems(const std::string& title, float seconds, std::function<void()> afterWork) {
    const auto notices = NotificationUI::OfField();
    if (!notices) return;
    const auto answers = OverWindow();
    if (!answers) return notices->ShowItemNotification(title, std::move(afterWork), seconds);
    NotificationInfo info{NotificationType::ITEM_ACCEPT, 0, seconds, title, "", std::move(afterWork)};
    info.gains = notices->notification_Middle2->TakePut();
    answers->gains->AddNotification(std::move(info));
}

void WindowAnswers::ShowItems(const std::string& title, float seconds) { ShowItems(title, seconds, {}); }

void WindowAnswers::ShowItems(const GiftData& gift, const std::string& title, float seconds) {
    if (const auto notices = NotificationUI::OfField()) notices->PutItem(gift);
    ShowItems(title, seconds);
}

IMPLEMENT_HOOK(ShowGains, WindowAnswers::ShowItems);
IMPLEMENT_HOOK(ShowGain, WindowAnswers::ShowItems);

void WindowAnswers::Say(const std::string& title, const std::string& line, float seconds) {
    const auto notices = NotificationUI::OfField();
    const auto answers = OverWindow();
    const NotificationInfo info{NotificationType::NONE, 0, seconds, title, line};
    if (answers) answers->lines->AddNotification(info);
    else if (notices) notices->AddNotification(info);
}
