/*
 * Runs the opening steps of the title screen: the developer's logo, the splash screens and the
 * start of the SDK. Each one advances the list itself through NextState, from a tween's end, a
 * tap, the end of a routine or an SDK event. The logo and splash steps report onComplete just
 * before that, while the SDK step reports it before the SDK starts.
 */
#include "app/title/intro/states/OpeningStates.h"

#include "app/title/intro/splash/SplashPlayers.h"
#include "app/title/intro/states/TermsOfServiceState.h"
#include "engine/Engine.h"
#include "ground/core/edition/Project.h"
#include "user/services/InAppTracker.h"
#include "user/services/PW.h"

void TessaryLogoState::Show(Action onComplete) {
    const auto view = introUI->tessaryLogo_View;
    introUI->ActivateBackBtn(false);
    introUI->ActivateMask(false);
    introUI->ActivateTitle(false, false);
    view->img->SetAlpha(0);
    view->SetShown(true);

    const auto over = [onComplete] {
        onComplete();
        IntroUIStateData::NextState();
    };
    // The whole sequence takes 0.5 + 0.3 + 2 + 0.5 + 0.5 = 3.8 seconds.
    seq = Tweens::Sequence(this).AppendInterval(0.5f).Append(Tweens::Fade(view->img, 1, 0.3f)).AppendInterval(2)
              .Append(Tweens::Fade(view->img, 0, 0.5f)).AppendInterval(0.5f).OnComplete(over);
    // A tap runs the same handler as the end of the sequence, so Hide kills the sequence to keep
    // it from advancing again.
    if (view->CanSkip) OnClick(view->btn, over);
}

void TessaryLogoState::Hide(Action onComplete) {
    seq.Kill();
    dis.Dispose();
    introUI->tessaryLogo_View->img->SetAlpha(0);
    introUI->tessaryLogo_View->SetShown(false);
    onComplete();
}

void SplashState::Show(Action onComplete) {
    introUI->ActivateBackBtn(false);
    introUI->ActivateMask(false, 0);
    introUI->ActivateTitle(false, false);
    introUI->splashLogo_View->Object().SetActive(true);
    introUI->StartRoutine(Play(std::move(onComplete)));
}

// The action is taken by value because the coroutine outlives the call in Show; a reference could
// dangle while the splashes play.
Routine SplashState::Play(Action showComplete) {
    co_yield PlaySplashes(SplashScreenSetting::OfTitle(), introUI->splashLogo_View, !TermsOfServiceState::IsAccepted());
    introUI->SetActivedBackground(true);
    showComplete();
    InAppTracker::SplashImage();
    IntroUIStateData::NextState();
}

void SplashState::Hide(Action onComplete) {
    introUI->splashLogo_View->Object().SetActive(false);
    onComplete();
}

std::shared_ptr<SDKInitState> SDKInitState::Create(Ref<IntroUI> introUI) {
    if (Project::IsPublisherEdition()) return std::make_shared<PWSDKInitState>(introUI);
    return std::make_shared<SDKInitState>(introUI);
}

void SDKInitState::Show(Action onComplete) {
    AddEvent();
    // This must precede SDKInit: the base version succeeds at once and calls NextState before it
    // returns.
    onComplete();
    SDKInit();
}

void SDKInitState::Hide(Action onComplete) {
    RemoveEvent();
    onComplete();
}

void SDKInitState::OnInitFail() { Engine::Quit(); }

void PWSDKInitState::AddEvent() {
    PW::onInitSuccess->Add(this, [this] { OnInitSuccess(); });
    PW::onInitFail->Add(this, [this] { OnInitFail(); });
}

void PWSDKInitState::RemoveEvent() {
    PW::onInitSuccess->RemoveOwner(this);
    PW::onInitFail->RemoveOwner(this);
}

void PWSDKInitState::SDKInit() { PW::Init(true); }
