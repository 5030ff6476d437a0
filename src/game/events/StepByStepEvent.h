#pragma once
#include "engine/Signal.h"
#include "game/events/E_GAME_EVENT_TYPE.h"
#include "ground/core/PerHero.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/net/RequestGuard.h"

#include <memory>
#include <vector>

struct PaybackEventData;

/// One step of a StepByStepEvent. Rows of a window that show the step may keep a reference.
struct BaseStep {
    E_GAME_EVENT_TYPE kind{}; // the event's kind
    int seq = 0;              // the step's id, and its bit in the mask of claimed steps
    int level = 0, score = 0; // the step's position, and the score that it requires
    std::vector<GiftData> rewardList;
    bool IsAcquired = false;
    Signal<> OnAcquiredChange;

    void ProcessNextStep() {
        IsAcquired = true;
        OnAcquiredChange();
    }
};

/// The account's progress.
struct ClimbedSteps {
    using Step = std::shared_ptr<BaseStep>;
    int eventSeq = 0, currScore = 0;
    int currStepLevel = 0; // position of the current step
    std::vector<Step> stepList;
};

/// An event with one score and several steps, each with rewards to claim: for buying diamonds, or for spending diamonds
/// or blue diamonds.
class StepByStepEvent : public Mortal, public OfAccount<ClimbedSteps> {
public:
    explicit StepByStepEvent(E_GAME_EVENT_TYPE kind) : gameEventType(kind) {}

    const E_GAME_EVENT_TYPE gameEventType;
    Signal<> OnStepChange;

    int totalStep() const { return static_cast<int>(stepList.size()); }
    Step StepAt(int place) const { return place < totalStep() ? stepList[place] : nullptr; }
    Step currStep() const { return StepAt(currStepLevel); } // null if all are claimed
    Step finalStep() const { return stepList.empty() ? nullptr : stepList.back(); }
    bool hasNextStep() const { return StepAt(currStepLevel + 1) != nullptr; }
    int nextScore() const { return currStep() ? currStep()->score : 0; }
    bool canGotoNextStep() const { return currScore >= nextScore(); }
    bool isOverFinalStep() const { return currStepLevel >= totalStep(); }

    void Init(const PaybackEventData& data); // removes the previous steps, with their event handlers
    void StepComplete(int seq);              // call when the server says that the step is claimed
    void CalcCurrStep();                     // makes the first unclaimed step the current one
    /// Claims the current step. Its rewards are sent by mail.
    void Request_RecevingGift();

private:
    void ProcessNextStep();
    RequestGuard claim;
};
