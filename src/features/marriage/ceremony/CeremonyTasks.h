#pragma once
#include "engine/net/GSObject.h"
#include "features/marriage/ceremony/Steps.h"
#include "features/marriage/ceremony/WeddingProcedureContext.h"
#include "ground/ui/widgets/effects/AnimatedText.h"

/// The steps of the ceremony. Those that name a WeddingStep wait for the server to reach it, play then, and end when it
/// has gone on: who comes late runs through what is over without seeing it.
namespace CeremonyTasks {

using Step = std::shared_ptr<Process>;
using Context = WeddingProcedureContext;

/// The base of those that belong to a step.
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
    virtual void Play(float dt) = 0; // each frame
    Context& context;
    const WeddingStep step;
};

Step CreateDummy(Context& context, std::shared_ptr<GSArray> charDatas); // the records: the groom's first
/// The doubles act, or the two themselves.
void SwitchDummies(Context& context, bool dummiesAct);
Step MoveToPos(Context& context, WeddingStep step);                  // up to the altar
void PlaceAtAltar(Context& context, bool groomLeft, bool brideLeft); // and which way they look
void MoveGroomBridePCIToDummy(Context& context);                     // the two themselves to the altar
void CreateSceneParticle(Context& context);

Step WaitStep(Context& context, WeddingStep step);
Step Delay(Context& context, WeddingStep step, float seconds);                      // no longer than that step lasts
Step SetActiveTouch(Context& context, WeddingStep step, bool value, bool doOnStop); // from that step on

// What the master of ceremonies says.
AnimatedText Caption(const std::string& text); // each line of it on one of its own
Step NotifyStart(Context& context);
Step MCTalk(Context& context, WeddingStep step, int textId);

/// A moment of the ceremony: a caption, then a clip for each double and an effect.
struct CeremonyAct {
    WeddingStep step;
    float waitTime;      // from the caption to the clips
    float backBoardTime; // 0: no light behind them
    int textId;
    const char *groomAnimation, *brideAnimation, *particleName;
    enum Where { Groom, Bride, Camera } whereToShow;
};
Step ShowAnimation(Context& context, const CeremonyAct& moment, std::function<void()> withIt = {});

void SetWall(bool stands); // between the couple and their guests
void SetActiveSocialMotions(bool value);

} // namespace CeremonyTasks
