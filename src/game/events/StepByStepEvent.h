#pragma once
#include "engine/Signal.h"
#include "game/events/E_GAME_EVENT_TYPE.h"
#include "ground/core/PerHero.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/net/RequestGuard.h"

#include <memory>
#include <vector>

struct PaybackEventData;

/// One step of such an event. Rows that show it may hold on to it.
struct BaseStep {
    E_GAME_EVENT_TYPE kind{}; // of its event
    int seq = 0;              // its id, and its bit among the claimed steps
    int level = 0, score = 0; // its place, and what must be reached
    std::vector<GiftData> rewardList;
    bool IsAcquired = false;
    Signal<> OnAcquiredChange;

    void ProcessNextStep() {
        IsAcquired = true;
        OnAcquiredChange();
    }
};

/// How far the account has climbed.
struct ClimbedSteps {
    using Step = std::shared_ptr<BaseStep>;
    int eventSeq = 0, currScore = 0;
    int currStepLevel = 0; // the place of the current step
    std::vector<Step> stepList;
};

/// One score and the steps that it climbs, each with rewards to claim: money charged, diamonds or blue diamonds spent.
class StepByStepEvent : public Mortal, public OfAccount<ClimbedSteps> {
public:
    explicit StepByStepEvent(E_GAME_EVENT_TYPE kind) : gameEventType(kind) {}

    const E_GAME_EVENT_TYPE gameEventType;
    Signal<> OnStepChange;

    int totalStep() const { return static_cast<int>(stepList.size()); }
    Step StepAt(int place) const { return place < totalStep() ? stepList[place] : nullptr; }
    Step currStep() const { return StepAt(currStepLevel); } // null once all are claimed
    Step finalStep() const { return stepList.empty() ? nullptr : stepList.back(); }
    bool hasNextStep() const { return StepAt(currStepLevel + 1) != nullptr; }
    int nextScore() const { return currStep() ? currStep()->score : 0; }
    bool canGotoNextStep() const { return currScore >= nextScore(); }
    bool isOverFinalStep() const { return currStepLevel >= totalStep(); }

    void Init(const PaybackEventData& data); // the former steps and listeners go
    void StepComplete(int seq);              // claimed, as the server tells
    void CalcCurrStep();                     // on to the first that isn't
    /// Claims the current step; its rewards come by mail.
    void Request_RecevingGift();

private:
    void ProcessNextStep();
    RequestGuard claim;
};
