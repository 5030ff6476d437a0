#include "features/gacha/show/GachaCapsuleTouch.h"

#include "engine/sprites/Kit2dSprite.h"
#include "features/gacha/show/GachaResultCards.h"
#include "features/gacha/show/MaskFader.h"
#include "features/gacha/show/OpenedBox.h"
#include "features/gacha/show/ShowSteps.h"
#include "game/world/stage/SelfAnimations.h"
#include "ground/ui/sound/SoundManager.h"

COMPONENT(GachaCapsuleTouch);

using TargetType = GachaResultUITarget::TargetType;

void GachaCapsuleTouch::NameFields(Fields& f) {
    IGachaScreen::NameFields(f);
    f("maxAngle", maxAngle);
    f("cycleTime", cycleTime);
    f("vibratingEffect", vibratingEffect);
    f("capsuleSprite", capsuleSprite);
    f("touchThisSprite", touchThisSprite);
    f("petTemplate", petTemplate);
    f("itemTemplate", itemTemplate);
    f("tokenTemplate", tokenTemplate);
    f("touchButton", touchButton);
    f("touchWaitEffect", touchWaitEffect);
    f("touchNoticeText", touchNoticeText);
    f("bonusTextEffect", bonusTextEffect);
    f("burst", burst);
    f("preciousBurst", preciousBurst);
    f("glow", glow);
    f("preciousGlow", preciousGlow);
    f("maskFader", maskFader);
    f("opened", opened);
}

Processes GachaCapsuleTouch::GetProcesses(const GachaResultUITarget& target, bool isTradable, bool isFirst,
                                          bool isLast) {
    Processes steps{std::make_shared<ShowSteps::Call>([=, this] {
        PlaceCapsule(true);
        capsuleSprite->SetSprite(target.CapsuleSprite());
    })};
    if (isFirst) steps.push_back(WaitTouch()); // the other capsules open automatically
    steps.push_back(ShowCapsuleEffect(target));
    steps.push_back(std::make_shared<ShowSteps::Call>([this] { PlaceCapsule(false); }));
    steps.push_back(ShowItem(target, isTradable, !isLast));
    return steps;
}

void GachaCapsuleTouch::PlaceCapsule(bool isShown) {
    SceneObject& capsule = capsuleSprite->Object();
    capsule.SetLocalPosition({});
    capsule.SetLocalRotation({});
    capsule.SetActive(isShown);
}

std::shared_ptr<Process> GachaCapsuleTouch::WaitTouch() {
    const auto step = std::make_shared<ShowSteps::Touch>(touchButton);
    step->prompts = {touchThisSprite};
    step->begin = [this] {
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CAPSULE_SHAKE);
        touchWaitEffect->SetActive(true);
    };
    step->update = [this](float time) {
        const float angle = maxAngle * std::sin(2 * std::numbers::pi_v<float> * time / cycleTime);
        capsuleSprite->Object().SetLocalRotation(Quaternion::Euler(0, 0, angle));
    };
    step->end = Bound(this, [this] { touchWaitEffect->SetActive(false); });
    return step;
}

std::shared_ptr<Process> GachaCapsuleTouch::ShowCapsuleEffect(const GachaResultUITarget& target) {
    const auto step = std::make_shared<ShowSteps::Lasting>();
    const auto effect = target.IsPrecious() ? preciousBurst : burst;
    step->begin = [=, this, weak = std::weak_ptr(step)] {
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_WEAK_BOMB);
        vibratingEffect->onFinished = [weak] {
            if (const auto running = weak.lock()) running->End();
        };
        effect->SetActive(true);
        maskFader->ShowMask();
        vibratingEffect->StartEffect();
    };
    step->end = Bound(this, [=, this] {
        vibratingEffect->onFinished = nullptr;
        effect->SetActive(false);
    });
    return step;
}

void GachaCapsuleTouch::ClearCard() {
    petTemplate->Object().SetActive(false);
    itemTemplate->Object().SetActive(false);
    tokenTemplate->Object().SetActive(false);
    for (const auto& each : {glow, preciousGlow, bonusTextEffect}) each->SetActive(false);
    opened->Object().SetActive(false);
    maskFader->HideMaskInstantly();
}

std::shared_ptr<Process> GachaCapsuleTouch::ShowItem(const GachaResultUITarget& target, bool isTradable,
                                                     bool resetView) {
    const auto step = std::make_shared<ShowSteps::Touch>(touchButton);
    const auto fill = [=](const auto& card, const auto&... data) {
        card->Object().SetActive(true);
        card->SetData(data...);
    };
    step->begin = [=, this] {
        opened->Show(*capsuleSprite);
        if (target.targetType == TargetType::Item) fill(itemTemplate, target, isTradable);
        else if (target.targetType == TargetType::Pet) fill(petTemplate, target.id, isTradable);
        else fill(tokenTemplate, target);
        (target.IsPrecious() ? preciousGlow : glow)->SetActive(true);
        bonusTextEffect->SetActive(target.capsuleType == GachaResultUITarget::CapsuleType::Bonus);
        touchNoticeText->SetActive(true);
    };
    step->end = Bound(this, [=, this] {
        if (resetView) ClearCard();
        touchNoticeText->SetActive(false);
    });
    return step;
}
