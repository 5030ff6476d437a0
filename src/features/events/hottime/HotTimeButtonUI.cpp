/*
 * Switches a button between an idle and a running look, and drives the running one with two
 * coroutines, one for the remaining time and one for the turning sprite. AwakeHotTimeTimer starts
 * both; when the countdown ends it restores the idle look, and the rotation stops because its
 * sprite is no longer active. Both coroutines are registered under this component, so one call
 * removes the pair. The badge for the free hot time is separate and follows two field events.
 */
#include "features/events/hottime/HotTimeButtonUI.h"

#include "engine/Clock.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/events/hottime/FieldHotTimeUI.h"
#include "game/hub/FieldEvents.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"

COMPONENT(HotTimeButtonUI);

void HotTimeButtonUI::NameFields(Fields& f) {
    f("hotTimeActive", hotTimeActive);
    f("hotTimeDeactive", hotTimeDeactive);
    f("hotTimeTextArea", hotTimeTextArea);
    f("hotTimeTMesh", hotTimeTMesh);
    f("hotTimeRemainTMash", hotTimeRemainTMash);
    f("hotTimeAnimation", hotTimeAnimation);
}

void HotTimeButtonUI::Init() {
    Resubscribe(InField().OnCurrCharDataLoaded, Ref(this), &HotTimeButtonUI::RefreshFreeHotTimeMark);
    Resubscribe(InField().OnResetHotTime, Ref(this), &HotTimeButtonUI::RefreshFreeHotTimeMark);
}

void HotTimeButtonUI::RefreshFreeHotTimeMark() {
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::HOTTIME, AccountDataManager::Instance()->IsFreeHotTime());
}

void HotTimeButtonUI::ShowRunning(bool on) {
    for (const auto& each : {hotTimeActive, hotTimeTextArea, Ref(&hotTimeAnimation->Object())}) each->SetActive(on);
    for (const auto& each : {hotTimeDeactive, hotTimeTMesh}) each->SetActive(!on);
}

void HotTimeButtonUI::AwakeHotTimeTimer() {
    const auto runner = CoroutineManager::Instance();
    // Without this, a second call would leave two countdowns running and turn the sprite twice as
    // fast.
    runner->RemoveAllCoroutines(this);
    // Must come before Rotate is added, since its loop ends at once while the sprite is inactive.
    ShowRunning(true);
    runner->AddCoroutine(this, RefreshRemainHotTIme());
    runner->AddCoroutine(this, Rotate());
}

void HotTimeButtonUI::RemoveHotTimeTimer() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    ShowRunning(false);
}

Routine HotTimeButtonUI::RefreshRemainHotTIme() {
    float left = 0;
    // The body runs before the test, so an end time that has already passed still shows the
    // running look for one wait, then returns to idle.
    do {
        left = AccountDataManager::Instance()->hotTimeEndTime - Clock::RealTime();
        hotTimeRemainTMash->SetText(FieldHotTimeUI::ConvertIntTimeToTextTime(static_cast<int>(left)));
        co_yield CoroutineManager::Wait(1);
    } while (left > 0);
    ShowRunning(false); // this also stops the rotation
}

Routine HotTimeButtonUI::Rotate() {
    constexpr float degreesASecond = -400;
    while (hotTimeAnimation->Object().ActiveSelf()) {
        SceneObject& turned = hotTimeAnimation->Object();
        // Scaling by the frame time keeps the speed independent of the frame rate: a frame of 0.05
        // s turns the sprite by -20 degrees.
        turned.SetLocalRotation(turned.LocalRotation() * Quaternion::Euler(0, 0, degreesASecond * Clock::DeltaTime()));
        co_yield nullptr;
    }
}

void HotTimeButtonUI::BeforeDestroy() {
    if (const auto runner = CoroutineManager::Instance()) runner->RemoveAllCoroutines(this);
}
