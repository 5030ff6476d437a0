#include "game/hud/notices/TellInField.h"

#include "game/hud/NotificationUI.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/cText.h"

void TellInField(const std::string& text) {
    if (const auto notices = NotificationUI::OfField()) notices->ShowSmallNotification(text);
}

void TellInField(int textId) { TellInField(cText::GetText(textId)); }

void WarnInField(const std::string& text) {
    if (const auto notices = NotificationUI::OfField())
        notices->AddNotification({NotificationType::IMPORTANT, 0, 5, text});
}

void WarnInField(int textId) { WarnInField(cText::GetText(textId)); }
