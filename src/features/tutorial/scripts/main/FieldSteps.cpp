#include "app/patch/bundles/ExtraDownloadUI.h"
#include "features/tutorial/TutorialManager.h"
#include "features/tutorial/scripts/main/MainTutorialStepController.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/edition/Project.h"
#include "ground/core/scenes/GameScene.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

void MainTutorialStepController::Control() {
    AddTracking();
    AddDelayMapLoading(GameScene::Field);
    SetQuestFinished();
    AddFadeIn(1);
}

void MainTutorialStepController::NpcAuto() {
    TalkIsOver();
    const auto downloads = BattleFieldUI::Instance()->ExtraDownloadUI;
    if (Project::ContainProjectType(ProjectType::Halden_Japan) && downloads && downloads->CheckUpdate()) {
        AddStep([] { OrvaneUIManager::OpenUIControl(UIControlType::DiskSpaceAlertPopup); });
        AddDelay(UIControlType::DiskSpaceAlertPopup, false);
    }
    AddTracking();
    SetQuestFinished();
    AddMsg(166008, 1);
}

void MainTutorialStepController::ItemEquip() { TalkIsOver(), SetQuestFinished(); }
void MainTutorialStepController::ItemEnchant() { TalkIsOver(), SetQuestFinished(); }
void MainTutorialStepController::SkillTree() { TalkIsOver(), SetQuestFinished(); }
void MainTutorialStepController::SkillBatch() { TalkIsOver(), SetQuestFinished(); }
void MainTutorialStepController::PetDraw() { TalkIsOver(), SetQuestFinished(); }
void MainTutorialStepController::PetEquip() { TalkIsOver(), SetQuestFinished(); }
void MainTutorialStepController::PetEnchant() { TalkIsOver(), SetQuestFinished(); }
void MainTutorialStepController::AutoHunt() { TalkIsOver(), SetQuestFinished(); }
void MainTutorialStepController::Gathering() { TalkIsOver(), SetQuestFinished(); }

void MainTutorialStepController::TutorialFinish() {
    TalkIsOver();
    AddTracking();
    AddStep([] { TutorialManager::Instance()->OnTutorialCompleteReward(); });
}
