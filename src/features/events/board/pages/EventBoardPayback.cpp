// Rewards for reaching a score: money paid, or diamonds or blue diamonds spent.
#include "features/events/board/pages/EventBoardWindow.h"
#include "game/Window.h"
#include "game/events/EventManager.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"

/// A row of the list: one score, and whether its rewards have been claimed.
class PaybackRewardTemplate : public Component {
public:
    void Init(std::shared_ptr<BaseStep> shown) {
        step = std::move(shown);
        // The row repaints itself when its step is claimed, so the page needn't keep a list of
        // rows.
        step->OnAcquiredChange.Add(this, &PaybackRewardTemplate::Repaint);
        constexpr int chargedText = 900012, spentText = 900013;
        // Any kind other than AccumulatedCharge gets the text for spending.
        const bool isCharged = step->kind == E_GAME_EVENT_TYPE::AccumulatedCharge;
        textTitle->SetText(Format(cText::GetText(isCharged ? chargedText : spentText), Format("{0:n0}", step->score)));
        rewards->Show(step->rewardList);
        Repaint();
    }
    void NameFields(Fields& f) override {
        f("textTitle", textTitle);
        f("rewards", rewards);
        f("acquired", acquired);
    }

private:
    // Masks the slots that exist at this moment, so Init calls it after the rewards are shown.
    void Repaint() {
        acquired->SetActive(step->IsAcquired);
        for (const auto& slot : rewards->Slots()) slot->SetMask(step->IsAcquired);
    }
    std::shared_ptr<BaseStep> step;
    Ref<CustomTextMesh> textTitle;
    Ref<GiftSlots> rewards;
    Ref<SceneObject> acquired;
};

// Init creates a row for each step, and the rows then look after themselves. The page only polls
// the score and the state of the button, both from the event that Steps selects.
class EventBoardPayback : public EventBoardWindow {
public:
    void Init(const std::shared_ptr<EventData>& event) override {
        EventBoardWindow::Init(event);
        // The step is compared by pointer, so the row goes to the separate holder only if
        // finalStep returns the same object as the list.
        for (const auto& step : Steps().stepList)
            Instantiate(rewardTemplate,
                        step == Steps().finalStep() ? trFinalRewardHolder : trRewardScroll->contentContainer)
                ->Init(step);
    }
    void OnWake() override {
        // Steps is called at the click, not here, because it reads `data`, which is set only in
        // Init.
        btnRequest->Init(this, [this] { Steps().Request_RecevingGift(); });
    }
    /// Updated each frame, since the server may raise the score while the page is open.
    void OnFrame() override {
        // Past the final step there is no next score, so the final one stays as the target: a
        // score of 1200 with a final step of 1000 is shown against 1000.
        const auto last = Steps().isOverFinalStep() ? Steps().finalStep() : nullptr;
        const int wanted = last ? last->score : Steps().nextScore();
        const std::string score = GameObjectUtils::ColorForm(Format("{0:n0}", Steps().currScore), colorCurrScore) +
                                  GameObjectUtils::ColorForm(Format("/{0:n0}", wanted), colorNextScore);
        // The text is built every frame but set only when it differs, which saves updating the
        // mesh. The button's state below is handled in the same way.
        if (textScore->Text() != score) textScore->SetText(score);
        // The button is free only while a next step exists and its score is reached.
        const bool isBlocked = Steps().isOverFinalStep() || !Steps().canGotoNextStep();
        if (btnRequest->IsBlocked() != isBlocked) btnRequest->SetBlock(isBlocked);
    }
    void NameFields(Fields& f) override {
        EventBoardWindow::NameFields(f);
        f("textScore", textScore);
        f("btnRequest", btnRequest);
        f("trFinalRewardHolder", trFinalRewardHolder);
        f("trRewardScroll", trRewardScroll);
        f("rewardTemplate", rewardTemplate);
        f("colorCurrScore", colorCurrScore);
        f("colorNextScore", colorNextScore);
    }

private:
    // Finds the event in EventManager that matches the page's type. Any type not in the list falls
    // back to paybackEvent, so a new kind has to be added to the list. Needs `data`, so it can't
    // be called before Init.
    StepByStepEvent& Steps() const {
        const auto events = EventManager::Instance();
        for (StepByStepEvent* each : {&events->accumulatedChargeEvent, &events->blueDiaPaybackEvent})
            if (each->gameEventType == data->eventType) return *each;
        return events->paybackEvent;
    }

    Ref<CustomTextMesh> textScore;
    Ref<CommonButton> btnRequest;
    Ref<SceneObject> trFinalRewardHolder; // for the highest score
    Ref<Kit2dUIScrollableArea> trRewardScroll;
    Ref<PaybackRewardTemplate> rewardTemplate;
    Color colorCurrScore, colorNextScore;
};

COMPONENT(PaybackRewardTemplate);
COMPONENT(EventBoardPayback);
