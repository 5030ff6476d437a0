/*
 * Turns the result of a size check into the id of the text that explains it, and puts messages
 * about a changed width on the field's notification UI. It keeps no state, and a message is
 * dropped when that UI isn't there.
 */
#include "features/housing/scene/HouseSizeTexts.h"

#include "features/housing/scene/GameScene_House.h"
#include "game/hud/NotificationUI.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/cText.h"

int HouseSizeTexts::Refusal(ExpansionCheckResult result) {
    using enum ExpansionCheckResult;
    switch (result) {
        case Accepted:
            return 0;
        case LimitedWidth:
            return 240096;
        case TooLong:
            return 240102;
        case TooShort:
            return 240097;
        case ShorterThanUpstairs:
            return 240100;
        case LongerThanDownstairs:
            return 240101;
        case FurniturePetPlaced:
            return 240098;
        case PlayerInPlace:
            return 240099;
    }
    // A value outside the named ones also gives 0, which callers read as possible. A new refusal
    // therefore needs its own case above.
    return 0;
}

void HouseSizeTexts::Announce(int title, int text) {
    if (const auto notices = NotificationUI::OfField())
        notices->AddNotification({NotificationType::NONE, 0, 5, cText::GetText(title), cText::GetText(text)});
}

// Each direction has its own pair of title and text.
void HouseSizeTexts::AnnounceWidth(bool isWider) {
    constexpr int WiderText = 240013, MoreRoomText = 240015, NarrowerText = 240014, CosyText = 240016;
    isWider ? Announce(WiderText, MoreRoomText) : Announce(NarrowerText, CosyText);
}
