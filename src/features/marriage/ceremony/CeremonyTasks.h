#pragma once
#include "engine/net/GSObject.h"
#include "features/marriage/ceremony/Steps.h"
#include "features/marriage/ceremony/WeddingProcedureContext.h"
#include "ground/ui/widgets/effects/AnimatedText.h"

/// The steps of the ceremony. Steps with a WeddingStep start when the server reaches it, and end when the server moves
/// on to the next. For players who arrive late, the steps that are already over are skipped.
namespace CeremonyTasks {

using Step = std::shared_ptr<Process>;
using Context = WeddingProcedureContext;

/// Base class for steps with a WeddingStep.
class AtStep : public Process {
public:
    AtStep(Context& context, WeddingStep step) : context(context), step(step) {}
    void StartTask() override {
        if (context.CurWeddingStep > step) SetState(ProcessState::Finish);
    }
    void Update(float dt) override {
        if (context.CurWeddingStep > step) SetState(ProcessState::Finish);
        else if (context.CurWeddingStep == step) Play(dt);
    }
    void StopTask() override {}

protected:
    virtual void Play(float dt) = 0; // called each frame during the step
    Context& context;
    const WeddingStep step;
};

// charDatas: the couple's records, the groom's first
Step CreateDummy(Context& context, std::shared_ptr<GSArray> charDatas);
/// Shows either the stand-ins or the real characters.
void SwitchDummies(Context& context, bool dummiesAct);
Step MoveToPos(Context& context, WeddingStep step);                  // the stand-ins walk to the altar
// also sets the directions in which the groom and the bride look
void PlaceAtAltar(Context& context, bool groomLeft, bool brideLeft);
void MoveGroomBridePCIToDummy(Context& context);                     // moves the real characters to the altar
void CreateSceneParticle(Context& context);

Step WaitStep(Context& context, WeddingStep step);
// ends early if the WeddingStep is over
Step Delay(Context& context, WeddingStep step, float seconds);
// takes effect when that step begins
Step SetActiveTouch(Context& context, WeddingStep step, bool value, bool doOnStop);

// Captions of the master of ceremonies.
AnimatedText Caption(const std::string& text); // keeps the text's line breaks
Step NotifyStart(Context& context);
Step MCTalk(Context& context, WeddingStep step, int textId);

/// An act of the ceremony: a caption, then an animation for each stand-in, and an effect.
struct CeremonyAct {
    WeddingStep step;
    float waitTime;      // seconds between the caption and the animations
    float backBoardTime; // how long a light shines behind the couple; 0: none
    int textId;
    const char *groomAnimation, *brideAnimation, *particleName;
    enum Where { Groom, Bride, Camera } whereToShow;
};
Step ShowAnimation(Context& context, const CeremonyAct& moment, std::function<void()> withIt = {});

void SetWall(bool stands); // the wall separates the couple from their guests
void SetActiveSocialMotions(bool value);

} // namespace CeremonyTasks
