/*
 * Runs the whole comet show as a queue of steps, from the first flash to the uncovered prizes.
 * ShowResult makes the plan, creates the controllers and queues the steps; OnFrame moves the
 * controllers, and the steps wait until the controllers' Playing flags are off. Skip drops the
 * queue, sets the final state at once and joins the normal course again at ShowPrizes. The sky has
 * one colour more than the comet, so a sky index is the StarColor plus 1 throughout.
 */
#include "features/gacha/comet/ThirdGachaResultUI.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Tween.h"
#include "engine/particles/ParticleSystem.h"
#include "features/gacha/comet/CometPrizes.h"
#include "features/gacha/show/ShowSteps.h"
#include "game/Window.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/sound/AudioChannel.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/badges/Notices.h"

COMPONENT(ThirdGachaResultUI);

using ShowSteps::Call, ShowSteps::Until;
using Step = std::shared_ptr<Process>;
using enum CometController::CometAnimation;

void ThirdGachaResultUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("cometRoot", cometRoot);
    f("iris", iris);
    f("floor", floor);
    f("speaker", speaker);
    f("prizes", prizes);
    f("cometBurst", cometBurst);
    f("flashSprite", flashSprite);
    f("bg", bg);
    f("bgBottom", bgBottom);
    f("touchInducingObject", touchInducingObject);
    f("screenTouch", screenTouch);
    f("skipButton", skipButton);
    f("trail", trail);
    f("cometColors", cometColors);
    f("cometBurstParticles", cometBurstParticles);
    f("probability", probability);
    f("cometData", cometData);
    f("bgData", bgData);
    f("beltData", beltData);
    f("soundData", soundData);
    f("bgVolumeScale", bgVolumeScale);
}

void ThirdGachaResultUI::OnWake() {
    OrvaneUIControl::OnWake();
    for (const Ref<SceneObject>& hidden : {cometRoot, iris, floor}) hidden->SetActive(false);
    for (const auto& effect : cometBurstParticles) effect->SetActive(false);
    screenTouch->Object().SetActive(false);
    touchInducingObject->Object().SetActive(false);
    skipButton->OnClick.Add(this, &ThirdGachaResultUI::Skip);
    // The controller doesn't exist yet, but prizes can only be uncovered after ShowResult has
    // created it.
    prizes->OnReveal.Add(
        this, [this](bool all) { audioController->Play(all ? soundData.revealAll : soundData.revealSingle); });
    LowerMusic(true);
}

void ThirdGachaResultUI::OnDestroy() {
    LowerMusic(false);
    OrvaneUIControl::OnDestroy();
}

// Switching on saves each volume before scaling it, and switching off gives them back by position,
// so both passes must go through the channels in the same order.
void ThirdGachaResultUI::LowerMusic(bool on) {
    const auto sounds = SoundManager::Instance();
    if (!sounds) return;
    size_t i = 0;
    for (const auto kind : {SoundManager::Channel::BGM_Map, SoundManager::Channel::BGM_SPECIAL}) {
        const auto channel = sounds->GetAudioChannel(kind);
        if (!channel) continue;
        if (on) {
            volumes.push_back(channel->m_fVolume());
            channel->SetVolume(channel->m_fVolume() * bgVolumeScale);
        } else if (i < volumes.size()) channel->SetVolume(volumes[i++]);
    }
}

bool ThirdGachaResultUI::OnClickBackBtn() {
    // WaitTouch keeps screenTouch active while a step waits for a tap, so its state tells which
    // message fits.
    constexpr int touchText = 934296;
    WarnInField(screenTouch->Object().ActiveSelf() ? touchText : RefusalTexts::PleaseWait);
    return false;
}

void ThirdGachaResultUI::OnFrame() {
    const float dt = Clock::DeltaTime();
    // The controllers are empty until ShowResult creates them, and stay empty if there is nothing
    // to show.
    if (cometColorController) cometColorController->Update(dt);
    if (bgController) bgController->Update(dt);
    if (beltController) beltController->Update(dt);
    if (trailController) trailController->Update(dt);
    if (audioController) audioController->Update(dt);
}

// Animation steps.

void ThirdGachaResultUI::ShowResult(const Prizes& drawn) {
    prizes->Init(drawn);
    // This has to come before Best(), which needs at least one prize.
    if (prizes->Count() == 0) return Close();
    plan = GachaResultDirectingInfo::Make(prizes->Best(), probability, [] { return Random::Value(); });

    // The order matters: the gaps between flight sounds need the curve from Init, and the comet's
    // controller takes a reference to the audio controller.
    soundData.Init();
    audioController.emplace(soundData, speaker);
    cometColorController.emplace(cometData, cometRoot, cometRoot->Child(0), cometColors, cometBurst, *audioController);
    cometColorController->SetColor(plan.startStarColor);
    const Rect screen = Kit2dCamera::OfUI()->GetScreenRect(RectSize::NativeOnPortrait);
    beltController.emplace(beltData, screen.width, screen.height);
    bgController.emplace(bgData, bg, bgBottom);
    bgController->SetColor(0);
    trailController.emplace(trail);
    trailController->Stop();

    const auto call = [](std::function<void()> work) -> Step { return std::make_shared<Call>(std::move(work)); };
    const auto flash = [this](bool on) -> Step {
        constexpr float seconds = 0.3f;
        const auto step = std::make_shared<Until>([](float time) { return time >= seconds; });
        step->update = [this, on](float time) { flashSprite->SetAlpha(on ? time / seconds : 1 - time / seconds); };
        // The last update rarely falls exactly on 0.3 s, so the end sets the exact final value.
        step->end = Bound(this, [this, on] { flashSprite->SetAlpha(on ? 1 : 0); });
        return step;
    };
    // Starts a movement of the comet, and waits until it ends.
    const auto moving = [this](std::function<void()> begin) -> Step {
        // The flag is also off before a movement starts, so `begin` has to start one, or the step
        // would end at once.
        const auto step = std::make_shared<Until>([this](float) { return !cometColorController->PlayingMovingAnim; });
        step->begin = std::move(begin);
        return step;
    };

    pe.AddProcess(std::make_shared<DelayProcess>(1.f));
    pe.AddProcess(flash(true));
    pe.AddParallelProcesses({flash(false), call([this] {
        cometRoot->SetActive(true);
        iris->SetActive(plan.showIris);
        if (plan.showIris) audioController->PlayAny(soundData.showIris);
    })});
    pe.AddProcess(WaitTouch([this] { cometColorController->Start(Floating); }));
    pe.AddProcess(moving([this] { cometColorController->StartReadyFlying(); }));
    pe.AddProcess(call([this] {
        trailController->Play();
        audioController->Play(soundData.startFlying);
    }));
    // Each stop is a full round of flying, slowing down, falling, waiting for a tap and charging
    // up. With a final Rainbow and a fake Blue, the comet goes through two rounds: up to Blue,
    // then on to Rainbow.
    std::vector<StarColor> stops{plan.endStarColor};
    if (plan.doFake) stops.insert(stops.begin(), plan.fakeStarColor);
    for (const StarColor stop : stops) {
        // Comparing colours is enough to find the first round, since a fake colour is always lower
        // than the final one. The first round's starting sound has already been played by the step
        // before the loop.
        const bool isFirst = stop == stops.front();
        pe.AddParallelProcesses({FlyingComet(stop), call([this, isFirst] {
            if (!isFirst) audioController->Play(soundData.startFlying);
            floor->SetActive(false);
            HideIris();
        })});
        // The scenery and the trail end independently, and the comet falls only after both have
        // finished.
        const auto stopped = std::make_shared<Until>([this](float) {
            return !beltController->PlayingAnim && !trailController->PlayingAnim;
        });
        stopped->begin = [this] {
            beltController->StartChangeSpeed(-1);
            trailController->StartChangeEmission(false, 0.5f);
            audioController->Play(soundData.stopFlying);
        };
        pe.AddProcess(stopped);
        pe.AddProcess(moving([this] {
            cometColorController->Start(Falling);
            floor->SetActive(true);
        }));
        pe.AddProcess(WaitTouch());
        pe.AddProcess(moving([this] {
            cometColorController->Start(Charging);
            audioController->Play(soundData.boodleboodle);
        }));
    }
    pe.AddProcess(call([this] {
        const bool isGreat = plan.endStarColor >= StarColor::Pink;
        // Only the inner object is hidden, because FlyOff still reads the position of cometRoot as
        // the start of the stars' curves.
        cometRoot->Child(0)->SetActive(false);
        // The bool serves as an index: 0 for Yellow and Blue, 1 for Pink and Rainbow.
        cometBurstParticles.at(isGreat)->SetActive(true);
        audioController->Play(prizes->Count() == 1 ? soundData.resultSingle : soundData.resultMulti);
    }));
    pe.AddProcess(prizes->FlyOff(cometRoot));
    ShowPrizes();
}

// Queues the last steps and starts the queue, so everything that should run earlier must be added
// before this call. The skip button disappears first, because a later Skip would queue ShowItems
// again and create a second set of slots.
void ThirdGachaResultUI::ShowPrizes() {
    pe.AddProcess(std::make_shared<Call>([this] { skipButton->Object().SetActive(false); }));
    pe.AddProcess(prizes->ShowItems());
    pe.AddProcess(WaitTouch());
    pe.AddProcess(std::make_shared<Call>([this] { Close(); }));
    pe.StartProcess(true);
}

void ThirdGachaResultUI::Skip() {
    if (!audioController) return Close(); // a table has opened this window, without any prizes
    audioController->Stop();
    // The old steps have to stop before ShowPrizes fills and starts the same queue again.
    pe.StopProcess();
    // The skip can come in the middle of a flash, which would otherwise stay on the screen half
    // transparent.
    flashSprite->SetAlpha(0);
    for (const auto& gone : {iris, floor, cometRoot}) gone->SetActive(false);
    cometColorController->Start(None);
    bgController->SetColor(static_cast<int>(plan.endStarColor) + 1);
    beltController->StopAtBeltObjIndex(static_cast<int>(plan.endStarColor));
    trailController->Stop();
    // The stars may not have started yet or may be on their way; this shows them all at their
    // places, as the end of FlyOff does.
    prizes->Arrive();
    ShowPrizes();
}

// Waits for a tap on the screen. `begin` is optional and runs when the wait starts, after
// screenTouch has been activated.
Step ThirdGachaResultUI::WaitTouch(std::function<void()> begin) {
    const auto step = std::make_shared<ShowSteps::Touch>(screenTouch);
    step->prompts = {touchInducingObject};
    step->begin = [this, begin] {
        screenTouch->Object().SetActive(true);
        if (begin) begin();
    };
    step->end = Bound(this, [this] { screenTouch->Object().SetActive(false); });
    return step;
}

/// The iris slides down and disappears when the flight begins.
void ThirdGachaResultUI::HideIris() {
    constexpr float below = -60, seconds = 0.8f;
    // Without an iris in the plan, or in a second round after it has gone, there is nothing to
    // move.
    if (iris->ActiveSelf())
        Tweens::MoveBy(iris, {0, below}, seconds).OnComplete(Bound(this, [this] { iris->SetActive(false); }));
}

/// The comet passes through all colours up to `target`.
Step ThirdGachaResultUI::FlyingComet(StarColor target) {
    // Moves sky and scenery on by one colour. From the initial sky 0 this gives sky 1 and colour
    // 0, Yellow.
    const auto nextColor = [this] {
        const int sky = bgController->CurColorIndex + 1, color = sky - 1;
        bgController->StartChangeColor(sky);
        beltController->StartChangeSpeed(color);
        beltController->SetShowingBeltObjIndex(color);
        // The comet may have started with a better colour than the sky has reached, and must not
        // fall back: a Pink comet stays Pink while the sky passes Yellow and Blue.
        if (static_cast<int>(cometColorController->CurColor) < color) cometColorController->SetColor(StarColor{color});
    };
    const int targetSky = static_cast<int>(target) + 1;
    // The condition also drives the flight: whenever all movements have ended below the target, it
    // starts the next colour and keeps waiting. For Blue, the target is sky 2, so the first flight
    // passes through skies 1 and 2; a second flight to Rainbow goes on with 3 and 4.
    const auto step = std::make_shared<Until>([=, this](float) {
        if (cometColorController->PlayingMovingAnim || bgController->PlayingAnim || beltController->PlayingAnim ||
            trailController->PlayingAnim)
            return false;
        if (bgController->CurColorIndex >= targetSky) return true;
        nextColor();
        return false;
    });
    step->begin = [=, this] {
        if (bgController->CurColorIndex < targetSky) nextColor();
        cometColorController->Start(Flying);
        trailController->StartChangeEmission(true, 1);
        audioController->StartPlayWhileFlying();
    };
    // This only prevents further flight sounds; one that is already playing runs to its end.
    step->end = Bound(this, [this] { audioController->StopPlayWhileFlying(); });
    return step;
}
