#include "features/events/rewards/LoginGiftUI.h"
#include "game/Window.h"
#include "game/events/EventManager.h"

/// The login bonus for each day of an event.
class DailyBonusUI : public LoginGiftUI {
    void Request() override {
        const auto events = EventManager::Instance();
        events->RequestLoginBonusEventInfo(
            Bound(this, [this, events](bool) { Render(events->loginBonusEvent, events->curRewardedStep); }));
    }
};

COMPONENT(DailyBonusUI);
