#include "game/tutorial/TutorialManager.h"

#include "game/hud/notices/NoticeTurn.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialScripts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/scenes/GameSceneManager.h"

COMPONENT(TutorialManager);

/// Ignores a window that was closed, but still exists until its last replies have arrived.
Ref<TutorialGameWorldUI> TutorialManager::OpenTutorialUI() const {
    return _tutorialUI && !_tutorialUI->isDestroyed() ? _tutorialUI : nullptr;
}

Ref<TutorialGameWorldUI> TutorialManager::TutorialUI() {
    if (!OpenTutorialUI())
        _tutorialUI = As<TutorialGameWorldUI>(
            OrvaneUIManager::OpenUIControl(UIControlType::TUTORIAL_POPUP_GAME_WORLD, nullptr, OrvaneUIManager::high));
    if (_tutorialUI) _tutorialUI->Object().SetActive(true);
    return _tutorialUI;
}

void TutorialManager::CloseTutorialUI() {
    if (const auto overlay = std::exchange(_tutorialUI, nullptr)) overlay->CloseIfNotDestoried();
}

void TutorialManager::AlertQuitTutorial() {
    static constexpr int notNowText = 262430;
    if (!alert || alert->isDestroyed())
        alert = OrvaneUIManager::YesPopup(cText::GetText(notNowText), {}, UIPriorType::system);
}

std::string TutorialManager::ToString() const {
    return isPlayingMainTutorial() ? MainTutoStepController().ToString() : GuideTutoStepContoller().ToString();
}

static bool IsMessage(const OrvaneUIManager::Control& window) {
    return window && (window->UIType == UIControlType::COMMON_POPUP_YES_NORMAL ||
                      window->UIType == UIControlType::COMMON_POPUP_YESorNO_NORMAL ||
                      window->UIType == UIControlType::COMMON_POPUP_YESorNO_SHOW_PRICE);
}

/// True if there is a message in front of the tutorial's mask. Then the back key works as usual: it closes the message,
/// or answers no.
static bool IsToldOrAsked() {
    // includes the popup that asks whether to skip the prologue
    const auto& ofSystem = OrvaneUIManager::Instance()->SystemUIItemList();
    return IsMessage(OrvaneUIManager::GetTopUIControlByUIView()) || (!ofSystem.empty() && IsMessage(ofSystem.back()));
}

IMPLEMENT_HOOK(TutorialAnswersBackKey, [](bool isAnyWindowOpen) {
    const GameScene* here = CurScene();
    const bool isOnTitle = here == GameScene::Login || here == GameScene::DataCheck;
    if (isOnTitle || (here == GameScene::Lobby && isAnyWindowOpen) || !Tutorial()->isPlayingTutorial()) return false;
    if (IsToldOrAsked()) return false;
    const auto overlay = Tutorial()->OpenTutorialUI();
    if (!overlay || !overlay->CloseAsAsked()) Tutorial()->AlertQuitTutorial();
    return true;
});

bool IsLessonSpeaking() {
    const auto overlay = Tutorial()->OpenTutorialUI();
    return overlay && overlay->IsSpeaking();
}
