/*
 * Loads the current season into the shared gift window and adds a button for moving on to the next
 * one. Request fetches the event, sets the button and calls Render. A click asks for confirmation
 * if a next season exists; otherwise it hides the button and shows the text that also replaces a
 * finished countdown. After a confirmed move, Request runs again to redraw the window.
 */
#include "features/events/rewards/LoginGiftUI.h"
#include "game/Window.h"
#include "game/events/EventManager.h"
#include "ground/net/Protocol.h"

/// The account's current season of login gifts. When the next season has begun, the player can choose to move on to it.
class AllocationUI : public LoginGiftUI {
public:
    void OnWake() override { nextBtn->Init(this, &AllocationUI::OnClickNextSeason); }
    void NameFields(Fields& f) override {
        LoginGiftUI::NameFields(f);
        f("nextBtn", nextBtn);
    }

private:
    static constexpr int OverText = 261993, QuestionText = 264154, NextText = 264153;
    static bool HasNext() { return EventManager::Instance()->IsValidNextAllocationEventSeason(); }

    void Request() override {
        const auto events = EventManager::Instance();
        events->RequestAllocationEventInfo(Bound(this, [this, events] {
            nextBtn->SetActive(HasNext());
            Render(events->curAllocationEventData, events->curAllocationRewardedStep);
        }));
    }
    std::string EndText() const override { return cText::GetText(OverText); }

    void OnClickNextSeason() {
        // Tested again at the click, since the button's state dates from the last Request.
        if (HasNext())
            return void(OrvaneUIManager::YesNoPopup(cText::GetText(QuestionText), Bound(this, [this] { MoveOn(); }), {},
                                                    cText::GetText(NextText)));
        nextBtn->SetActive(false);
        OrvaneUIManager::YesPopup(OverText);
    }
    /// Requests the season's data again, even after a refusal.
    void MoveOn() {
        guard.Ask(Protocol::REQUEST_ALLOC_LOGIN_EVENT_REALLOC, Keys({}), {},
                  [this](const RequestGuard::Answer& answer) {
                      // Nothing was sent, so there is no new state to load; isOver makes the base
                      // class's OnFrame close the window instead.
                      if (answer.outcome == RequestGuard::Outcome::NotSent) isOver = true;
                      else Request();
                  });
    }

    Ref<CommonButton> nextBtn;
    RequestGuard guard;
};

COMPONENT(AllocationUI);
