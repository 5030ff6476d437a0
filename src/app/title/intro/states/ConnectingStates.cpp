#include "app/title/intro/states/ConnectingStates.h"

#include "app/patch/datacheck/GameScene_DataCheck.h"
#include "app/title/intro/GameScene_Login.h"
#include "ground/core/ValueSets.h"
#include "ground/data/texts/cText.h"
#include "ground/net/SDKManager.h"
#include "ground/ui/scenes/GameSceneManager.h"

static constexpr int PlayingAsGuestText = 261559;

void WaitServerConnectState::Show(Action onComplete) {
    const auto window = introUI; // a copy, as a failed sign-in may destroy this state
    window->ActivateBackBtn(false);
    *IntroUIStateData::isBackBtnBlock = false; // needed for going back after a cancelled sign-in
    window->ActivateMask(true);
    window->ActivateTitle(true, false);
    onComplete();

    window->scene->ConnectToServer();
    const auto user = SDKManager::Instance()->UserSdkInfo();
    if (window->scene->selectedPlatformType.Value() == ePlatformType::GUEST_LOGIN ||
        (user && user->loginType == ePlatformType::GUEST_LOGIN))
        window->ActivateNotification(cText::GetText(PlayingAsGuestText), 2);
}

void DownloadProgressState::Show(Action onComplete) {
    const auto view = introUI->downloadProgress_View;
    view->SetShown(true);
    introUI->backGround_View->copyright->Object().SetActive(false);
    introUI->ActivateBackBtn(false);
    introUI->ActivateMask(false);
    introUI->ActivateTitle(true, false);
    introUI->FadeIn(view->Object());

    const auto dataCheckScene = As<GameScene_DataCheck>(GameSceneManager::Instance()->GameScene_Base);
    dis.Add(SubscribeToCustomTextMesh(dataCheckScene->loadingTxt, view->msgTxt));
    dis.Add(SubscribeToCustomTextMesh(dataCheckScene->loadingValue, view->perTxt));
    dis.Add(dataCheckScene->loadingPer.Subscribe(this, [view](float fraction) {
        view->progressBar->Object().SetLocalScale({Clamp01(fraction), 1, 1});
    }));
    onComplete();
}

void DownloadProgressState::Hide(Action onComplete) {
    dis.Dispose();
    introUI->downloadProgress_View->SetShown(false);
    introUI->backGround_View->copyright->Object().SetActive(true);
    onComplete();
}
