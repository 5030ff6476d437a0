#pragma once
#include "engine/AnimationCurve.h"
#include "features/gacha/show/GachaResultUITarget.h"
#include "features/gacha/show/IGachaScreen.h"
#include "ground/ui/framework/steps/Process.h"
#include "user/requests/GachaShopService.h"

class Kit2dSprite;
class Kit2dUIItem;

/// A capsule that falls, bounces and rolls on.
class GachaBallMotion : public Component {
public:
    void StartEffect(const GachaResultUITarget& target);
    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    Ref<Kit2dSprite> capsuleSprite;
    float capsuleRadius = 0, dropHeight = 0, xVel = 0; // in world units, and units per second
    float zitt = 0.1f, cor = 0.7f, g = -9.8f;          // randomness and strength of the bounce; gravity
    float surface = 0, speed = 0, elapsed = 0;
    bool isMoving = false;
};

/// The first screen of the result animation: the player drags the lever to the right, and a capsule for each prize
/// rolls out.
class GachaCapsuleMachine : public IGachaScreen {
public:
    virtual void AssembleMachine(GachaShopService::GachaType) {}
    Processes GetCapsuleMachineProcess(const std::vector<GachaResultUITarget>& targets);
    void NameFields(Fields& f) override;

protected:
    /// Called for each capsule. `rollbackTime`: seconds until the next one.
    virtual void OnBallGenerated(const GachaResultUITarget&, float rollbackTime) {}
    Ref<SceneObject> ballRoot;

private:
    std::shared_ptr<Process> WaitDrag();
    std::shared_ptr<Process> RotateLever();
    std::shared_ptr<Process> GenerateBalls(const std::vector<GachaResultUITarget>& targets);
    Ref<Kit2dUIItem> touchButton;
    Ref<Kit2dSprite> notice1, notice2;
    Ref<SceneObject> lever;
    Ref<GachaBallMotion> ballTemplate;
    float maxAngle = 360, rotTime = 1;                         // rotation of the lever
    // seconds between capsules, the random variation of that time, and seconds after the last capsule
    float timeInterval = 0.35f, zitt = 0.08f, waitTime = 1.6f;
    AnimationCurve leverRotAnimCurve = AnimationCurve::EaseInOut();
};

/// The machine looks different for each kind of prize, and its eyes react to each capsule.
class RenewalGachaCapsuleMachine : public GachaCapsuleMachine {
public:
    void AssembleMachine(GachaShopService::GachaType gachaType) override;
    void NameFields(Fields& f) override;

protected:
    void OnBallGenerated(const GachaResultUITarget& target, float rollbackTime) override;

private:
    static const char* SelectEye(GachaResultUITarget::CapsuleType capsule);
    Routine CloseEyes(float delay);
    Ref<Kit2dSprite> machineTop, machineBottom, machineBody, machineEyes;
    Routine eyes;
};

/// Shows one of two machines.
class FourthGachaCapsuleMachine : public GachaCapsuleMachine {
public:
    void AssembleMachine(GachaShopService::GachaType gachaType) override;
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> machine1, machine2;
};
