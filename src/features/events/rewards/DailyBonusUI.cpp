#include "features/events/board/EventManager.h"
#include "features/events/rewards/LoginGiftUI.h"
#include "game/Window.h"

/// The bonus for each day of an event.
class DailyBonusUI : public LoginGiftUI {
    void Request() override {
        const auto events = EventManager::Instance();
        events->RequestLoginBonusEventInfo(Bound(this, [this, events](bool exists) {
            const auto& held = events->EventDataList[E_GAME_EVENT_TYPE::DailyReward];
            const auto event = exists && !held.empty() ? std::dynamic_pointer_cast<DailyRewardEventData>(held.front()) : nullptr;
            Render(event, events->curRewardedStep);
        }));
    }
};

COMPONENT(DailyBonusUI);
