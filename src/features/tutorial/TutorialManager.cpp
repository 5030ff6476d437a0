/*
 * Keeps the step of the main tutorial and hands out the overlay that tutorials draw on.
 * SetTutorialStep takes a new step: it bounds the value, forgets the quest cached for the old step
 * and brings the progress bar and multi-touch in line. The scene queries build on that step, so
 * they turn false once it reaches Finished. TutorialUI opens the overlay on demand, while
 * OpenTutorialUI only looks for one.
 */
#include "features/tutorial/TutorialManager.h"

#include "app/services/tracking/TrackedEvents.h"
#include "features/tutorial/manager/TutorialProgressBarUI.h"
#include "features/tutorial/overlay/TutorialGameWorldUI.h"
#include "features/tutorial/scripts/guide/GuideTutorialStepController.h"
#include "features/tutorial/scripts/main/MainTutorialStepController.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

COMPONENT(TutorialManager);

TutorialManager::TutorialManager()
    : mainScript(std::make_unique<MainTutorialStepController>()),
      guideScript(std::make_unique<GuideTutorialStepController>()), stepRequest(std::make_unique<RequestGuard>()),
      boxRequest(std::make_unique<RequestGuard>()) {}
// Defined here because the header only declares the types behind the unique_ptr members, and
// deleting them needs the full types.
TutorialManager::~TutorialManager() = default;

/// How far a step is from the first, in the order that the quests give.
static int PlaceOf(int step) {
    using enum eTutorialStep;
    // The chain starts at the row whose quest_title_count is 0 and follows next_quest_id, one
    // place for each row and one more for a lesson with a way back. If the second row teaches
    // PetDraw, that step gives place 1, the next number place 2, and the third row place 3. A step
    // that isn't on the chain is returned as it is.
    const auto rows = QuestDataManager::Instance()->GetQuestDataList_ByQuestType({eQuestType::TUTORIAL});
    auto row = std::ranges::find(rows, 0, &QuestData::quest_title_count);
    for (int place = 0; row != rows.end() && place < TutorialManager::Finished; place++) {
        const int lesson = (*row)->quest_title_count;
        if (lesson == step) return place;
        const eTutorialStep taught{lesson};
        if (taught == ItemEnchant || taught == PetDraw || taught == PetEnchant) // with a step for the way back
            if (++place; lesson + 1 == step) return place;
        row = std::ranges::find(rows, (*row)->next_quest_id, &QuestData::quest_id);
    }
    return step;
}

void TutorialManager::SetTutorialStep(int value) {
    step = std::clamp(value, 0, Finished);
    CashingQuest = nullptr;
    const auto contents = CustomConfig::ContentsActivationSetting();
    const auto widget = BattleFieldUI::Instance()->ObjectOf(HudWidget::TutorialProgress);
    const auto bar = widget ? widget->Get<TutorialProgressBarUI>() : nullptr;
    if (bar && contents && contents->UseTutorialProgressBar()) bar->ShowStep(PlaceOf(step), Finished);
    // Multi-touch is off for steps 1 to 13.
    Kit2dUIManager::Instance()->SetUseMultiTouch(step == 0 || step == Finished);
}

bool TutorialManager::isFieldSceneTutorial() const { return isPlayingMainTutorial() && CurScene() == GameScene::Field; }
bool TutorialManager::isPrologTutorial() const { return isPlayingMainTutorial() && CurScene() == GameScene::Tutorial; }
bool TutorialManager::IsPlayingStepController() const { return mainScript->IsPlaying(); }

/// One that is closed lives on until no reply is awaited any more.
Ref<TutorialGameWorldUI> TutorialManager::OpenTutorialUI() const {
    return _tutorialUI && !_tutorialUI->isDestroyed() ? _tutorialUI : nullptr;
}

Ref<TutorialGameWorldUI> TutorialManager::TutorialUI() {
    if (!OpenTutorialUI())
        _tutorialUI = As<TutorialGameWorldUI>(OrvaneUIManager::OpenUIControl(UIControlType::TUTORIAL_POPUP_GAME_WORLD,
                                                                            nullptr, OrvaneUIManager::high));
    // An overlay that is still open may have been hidden, so it is activated on each call.
    if (_tutorialUI) _tutorialUI->Object().SetActive(true);
    return _tutorialUI;
}
