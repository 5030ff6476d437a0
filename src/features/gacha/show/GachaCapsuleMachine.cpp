#include "features/gacha/show/GachaCapsuleMachine.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/gacha/show/ShowSteps.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/sound/SoundManager.h"

COMPONENT(GachaBallMotion);
COMPONENT(GachaCapsuleMachine);
COMPONENT(RenewalGachaCapsuleMachine);
COMPONENT(FourthGachaCapsuleMachine);

using GachaShopService::GachaType;

static float Spread(float width) { return Random::Range(-width, width); }

// Capsules.

void GachaBallMotion::NameFields(Fields& f) {
    f("capsuleSprite", capsuleSprite);
    f("capsuleRadius", capsuleRadius);
    f("dropHeight", dropHeight);
    f("xVel", xVel);
    f("zitt", zitt);
    f("cor", cor);
    f("g", g);
}

void GachaBallMotion::StartEffect(const GachaResultUITarget& target) {
    capsuleSprite->SetSprite(target.CapsuleSprite());
    surface = Object().LocalPosition().y - dropHeight;
    if (capsuleRadius <= 0) capsuleRadius = 1;
    isMoving = true;
}

void GachaBallMotion::OnFrame() {
    if (!isMoving) return;
    const float dt = Clock::DeltaTime();
    elapsed += dt;
    speed += g * dt;
    Vector3 place = Object().LocalPosition() + Vector3{xVel, speed, 0} * dt;
    const bool hitsFloor = place.y < surface;
    place.y = std::max(place.y, surface);
    Object().SetLocalPosition(place);
    const float degrees = xVel / capsuleRadius * 180 / std::numbers::pi_v<float>;
    Object().SetLocalRotation(Quaternion::Euler(0, 0, -degrees * elapsed));
    if (hitsFloor && speed < 0) speed *= -(cor + Spread(zitt));
}

// Machine.

void GachaCapsuleMachine::NameFields(Fields& f) {
    IGachaScreen::NameFields(f);
    f("touchButton", touchButton);
    f("notice1", notice1);
    f("notice2", notice2);
    f("lever", lever);
    f("ballTemplate", ballTemplate);
    f("ballRoot", ballRoot);
    f("maxAngle", maxAngle);
    f("rotTime", rotTime);
    f("leverRotAnimCurve", leverRotAnimCurve);
    f("timeInterval", timeInterval);
    f("zitt", zitt);
    f("waitTime", waitTime);
}

Processes GachaCapsuleMachine::GetCapsuleMachineProcess(const std::vector<GachaResultUITarget>& targets) {
    return {WaitDrag(), RotateLever(), GenerateBalls(targets)};
}

std::shared_ptr<Process> GachaCapsuleMachine::WaitDrag() {
    const auto step = std::make_shared<ShowSteps::Pull>(touchButton);
    step->prompts = {notice1, notice2};
    return step;
}

std::shared_ptr<Process> GachaCapsuleMachine::RotateLever() {
    return ShowSteps::TurnLever(lever, rotTime,
                                [this](float time) { return maxAngle * leverRotAnimCurve.Evaluate(time / rotTime); });
}

std::shared_ptr<Process> GachaCapsuleMachine::GenerateBalls(const std::vector<GachaResultUITarget>& targets) {
    struct Balls {
        std::vector<Ref<GachaBallMotion>> made;
        float nextAt = 0;
    };
    const auto balls = std::make_shared<Balls>();
    const auto step = std::make_shared<ShowSteps::Until>(
        [balls, count = targets.size()](float time) { return balls->made.size() == count && time > balls->nextAt; });
    step->begin = [] { SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CAPSULE_ROTATE); };
    step->update = [this, balls, targets](float time) {
        if (time <= balls->nextAt || balls->made.size() == targets.size()) return;
        const GachaResultUITarget& target = targets[balls->made.size()];
        const float interval = timeInterval + Spread(zitt);
        OnBallGenerated(target, interval);
        const auto ball = balls->made.emplace_back(Instantiate(ballTemplate, ballRoot));
        ball->Object().SetLocalPosition({});
        ball->Object().SetActive(true);
        ball->StartEffect(target);
        balls->nextAt += balls->made.size() == targets.size() ? waitTime : interval;
    };
    step->end = [balls] {
        for (const auto& ball : balls->made)
            if (ball) Destroy(&ball->Object());
    };
    return step;
}

// Later versions of the machine.

void RenewalGachaCapsuleMachine::NameFields(Fields& f) {
    GachaCapsuleMachine::NameFields(f);
    f("machineTop", machineTop);
    f("machineBottom", machineBottom);
    f("machineBody", machineBody);
    f("machineEyes", machineEyes);
}

void RenewalGachaCapsuleMachine::AssembleMachine(GachaType gachaType) {
    static constexpr const char* tops[] = {"top_equip_normal", "top_equip_special", "top_pet_normal",
                                           "top_pet_special",  "top_cos_normal",    "top_cos_special"};
    const int place = static_cast<int>(gachaType) - static_cast<int>(GachaType::Item);
    if (place >= 0 && place < std::ssize(tops)) machineTop->SetSprite(tops[place]);
    machineBody->SetSprite("Machine");
    machineBottom->SetSprite("Machine_bottom");
}

const char* RenewalGachaCapsuleMachine::SelectEye(GachaResultUITarget::CapsuleType capsule) {
    using enum GachaResultUITarget::CapsuleType;
    return capsule == Gold || capsule == Bonus ? "machine_special_eye"
                                               : capsule == Purple ? "machine_soul_eye" : "machine_normal_eye";
}

void RenewalGachaCapsuleMachine::OnBallGenerated(const GachaResultUITarget& target, float rollbackTime) {
    machineEyes->SetSprite(SelectEye(target.capsuleType));
    CoroutineManager::Instance()->RemoveCoroutine(this, eyes);
    eyes = CoroutineManager::Instance()->AddCoroutine(this, CloseEyes(rollbackTime));
}

Routine RenewalGachaCapsuleMachine::CloseEyes(float delay) {
    co_yield CoroutineManager::Wait(delay);
    machineEyes->SetSprite("machine_normal_eye");
}

void FourthGachaCapsuleMachine::NameFields(Fields& f) {
    GachaCapsuleMachine::NameFields(f);
    f("machine1", machine1);
    f("machine2", machine2);
}

void FourthGachaCapsuleMachine::AssembleMachine(GachaType gachaType) {
    machine1->SetActive(gachaType == GachaType::Tier_Gacha1);
    machine2->SetActive(gachaType == GachaType::Tier_Gacha2);
}
