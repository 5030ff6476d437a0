#include "game/tutorial/TutorialCompletionPopup.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "game/Window.h"
#include "game/director/BattleDisplay.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/RefusalTexts.h"
#include "user/badges/Notices.h"

COMPONENT(TutorialCompletionPopup);

static constexpr int TouchItText = 980228;

GamePopupTutorialCompletionPopup::GamePopupTutorialCompletionPopup(std::function<void(Received)> boxOpenAction,
                                                                   Received afterWork)
    : boxOpenAction(std::move(boxOpenAction)), afterWork(std::move(afterWork)) {}

void TutorialCompletionPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("sprite", sprite);
    f("blackScreen", blackScreen);
    f("btn", btn);
    f("CapsulShakeStrength", CapsulShakeStrength);
    f("CapsulShakeDuration", CapsulShakeDuration);
    f.Action("OnClickBtn", &TutorialCompletionPopup::OnClickBtn);
}

void TutorialCompletionPopup::SetScreen(const OpenRequest& data) {
    uiData = std::static_pointer_cast<GamePopupTutorialCompletionPopup>(data);
}

void TutorialCompletionPopup::OnClickBtn() {
    if (std::exchange(btnCliecked, true)) return;
    BattleDisplay::Instance()->bd_ShakeObj.Play(&sprite->Object(), CapsulShakeStrength, AnimationCurve::Linear(),
                                                CapsulShakeDuration, Bound(this, [this] { completeAnimation = true; }));
    CoroutineManager::Instance()->AddCoroutine(this, TouchCapsulFadeInAnim());
    uiData->boxOpenAction(Bound(this, [this](const TutorialReward& received) { reward = received; }));
}

/// Darkens the screen around the box, then shows the curtain that is the background for the reward.
Routine TutorialCompletionPopup::TouchCapsulFadeInAnim() {
    for (float tick = 0; tick <= CapsulShakeDuration; tick += Clock::DeltaTime()) {
        blackScreen->SetColor({0, 0, 0, std::clamp(tick / CapsulShakeDuration, 0.f, 1.f)});
        co_yield nullptr;
    }
    blackScreen->SetColor({1, 1, 1, 1});
    while (!completeAnimation || !reward) co_yield nullptr;
    Close();
}

void TutorialCompletionPopup::Close() {
    uiData->afterWork(reward.value_or(TutorialReward{}));
    OrvaneUIPopup::Close();
}

bool TutorialCompletionPopup::OnClickBackBtn() {
    WarnInField(btnCliecked ? RefusalTexts::PleaseWait : TouchItText);
    return false;
}
