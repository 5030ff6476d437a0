#include "features/tutorial/TutorialManager.h"

#include "features/tutorial/manager/TutorialProgressBarUI.h"
#include "features/tutorial/overlay/TutorialGameWorldUI.h"
#include "features/tutorial/scripts/guide/GuideTutorialStepController.h"
#include "features/tutorial/scripts/main/MainTutorialStepController.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

COMPONENT(TutorialManager);

TutorialManager::TutorialManager()
    : mainScript(std::make_unique<MainTutorialStepController>()),
      guideScript(std::make_unique<GuideTutorialStepController>()), stepRequest(std::make_unique<RequestGuard>()),
      boxRequest(std::make_unique<RequestGuard>()) {}
TutorialManager::~TutorialManager() = default;

void TutorialManager::SetTutorialStep(int value) {
    step = std::clamp(value, 0, Finished);
    CashingQuest = nullptr;
    const auto contents = CustomConfig::ContentsActivationSetting();
    const auto widget = BattleFieldUI::Instance()->ObjectOf(HudWidget::TutorialProgress);
    const auto bar = widget ? widget->Get<TutorialProgressBarUI>() : nullptr;
    if (bar && contents && contents->UseTutorialProgressBar()) bar->ShowStep(PlaceOfStep(), Finished);
    Kit2dUIManager::Instance()->SetUseMultiTouch(step == 0 || step == Finished);
}

bool TutorialManager::isFieldSceneTutorial() const { return isPlayingMainTutorial() && CurScene() == GameScene::Field; }
bool TutorialManager::isPrologTutorial() const { return isPlayingMainTutorial() && CurScene() == GameScene::Tutorial; }
bool TutorialManager::IsPlayingStepController() const { return mainScript->IsPlaying(); }

Ref<TutorialGameWorldUI> TutorialManager::TutorialUI() {
    if (!_tutorialUI)
        _tutorialUI = As<TutorialGameWorldUI>(OrvaneUIManager::OpenUIControl(UIControlType::TUTORIAL_POPUP_GAME_WORLD,
                                                                            nullptr, OrvaneUIManager::high));
    if (_tutorialUI) _tutorialUI->Object().SetActive(true);
    return _tutorialUI;
}
