/*
 * Keeps the position in an event's list of steps. A claim first marks its step by id, and
 * CalcCurrStep then moves the position past the marked steps.
 */
#include "game/events/StepByStepEvent.h"

#include "game/events/EventData.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/net/Protocol.h"
#include "user/goods/Letters.h"

void StepByStepEvent::Init(const PaybackEventData& data) {
    // Handlers must be connected after Init, as it drops the earlier ones.
    OnStepChange.Clear();
    currStepLevel = 0;
    eventSeq = data.seq;
    stepList = data.stepList;
}

void StepByStepEvent::ProcessNextStep() {
    const Step step = currStep();
    if (!step) return;
    step->ProcessNextStep();
    currStepLevel++;
    OnStepChange();
}

// If the first two of three steps are claimed, the position moves from 0 to 2 and OnStepChange is
// raised twice.
void StepByStepEvent::CalcCurrStep() {
    while (currStep() && currStep()->IsAcquired) ProcessNextStep();
}

void StepByStepEvent::StepComplete(int seq) {
    const auto found = std::ranges::find(stepList, seq, [](const Step& each) { return each->seq; });
    if (found != stepList.end()) (*found)->ProcessNextStep();
}

void StepByStepEvent::Request_RecevingGift() {
    const Step step = currStep();
    if (!step) return;
    claim.Ask(Protocol::REQUEST_EVENT_DETAIL_REWARD, Keys({{"1", eventSeq}, {"2", step->seq}}),
              Bound(this, [this, seq = step->seq, event = eventSeq](const Record&) {
                  // Init may have loaded another event in the meantime, where the same id would
                  // mark the wrong step.
                  if (event == eventSeq) {
                      StepComplete(seq);
                      CalcCurrStep();
                  }
                  TellOfMail(PurchaseTexts::RewardMailed);
              }));
}
