#include "features/tutorial/scripts/main/Rows.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/controls/UnitInputManager.h"
#include "game/gathering/GatheringManager.h"
#include "game/gathering/GatheringResource.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/ExtraDownloadUI.h"
#include "game/tutorial/FieldGuidance.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"
#include "user/character/quests/DCharQuest.h"

using namespace TutorialRows;
using W = UIControlType;

bool TutorialRows::IsFulfilled() {
    const auto quest = Tutorial()->CurrQuest();
    return quest && quest->StateType == eQuestState::FULFILL_CONDITION;
}

void MainTutorialStepController::Control() {
    AddTracking();
    AddDelayMapLoading(GameScene::Field);
    SetQuestFinished();
    AddFadeIn(1);
}

void MainTutorialStepController::NpcAuto() {
    TalkIsOver();
    if (Project::ContainProjectType(ProjectType::Halden_Japan) && ExtraDownloadUI::CheckUpdate()) {
        AddStep([] { OrvaneUIManager::OpenUIControl(W::DiskSpaceAlertPopup); });
        AddDelay(W::DiskSpaceAlertPopup, false);
    }
    AddTracking();
    SetQuestFinished();
    AddMsg(166008, 1);
}

void MainTutorialStepController::AutoHunt() {
    AddTracking();
    TalkIsOver();
    if (IsFulfilled()) {
        AddNPCStep(166026);
    } else {
        AddMsg(166025, 1);
        AddAutoQuest();
        RemoveMsg();
        AddDelayQuestFinish();
        AddMsg(166026);
        AddPause(1.2f);
        SetMoveState(true);
        AddStep(HudButton(TutorialTag::QuestContinue));
    }
    RemoveMsg();
    AddDelay(W::COMMON_TALK_UI2, true);
}

// Fishing.

static Ref<AutoButtonUI> AutoButton() { return BattleFieldUI::Instance()->autoButtonUI; }
static int CurrentMap() { return GameSettingsManager::Instance()->CurCurMapData()->MapIndex; }

static void LockControls() {
    if (const auto me = OwnCharacter()) me->playerInput->IsControllerLocked = true;
}

static void WalkToTheWater() {
    constexpr int distance = 4;
    const auto water = GatheringManager::Instance()->FishingPoint();
    const int x = water->CurrentX();
    Guidance()->MoveToAreaByAuto(x > distance ? x - distance : x, water->CurrentY(), {});
}

void MainTutorialStepController::Gathering() {
    TalkIsOver();
    if (IsFulfilled()) return;
    const int pond = Tutorial()->CurrQuest()->Data->quest_progress_map_index;
    if (CurrentMap() != pond) {
        AddTracking();
        AddMsg(166041, 1);
        AddAutoQuest();
        RemoveMsg();
        AddDelay([pond] { return CurrentMap() == pond; });
        AddStep([] { AutoButton()->StopAutoMode(); });
    }
    AddDelay([] {
        return !GameSettingsManager::Instance()->IsDuringMapProcess() && GatheringManager::Instance()->FishingPoint();
    });
    AddPause(1);
    SetMoveState(false);
    AddStep(WalkToTheWater);
    AddDelay([] { return !AutoButton()->IsAutoMode(); });
    AddMsg(166042);
    AddStep([] {
        GatheringManager::Instance()->blockGatheringCancle = true;
        Overlay()->ActivateScreen(0, -1, 0);
        Overlay()->ShowUpLeverAnimation(true);
        LockControls();
    });
    AddStep(
        [] {
            Overlay()->ShowUpLeverAnimation(false);
            Guidance()->ReleaseHighlightVPad();
            Guidance()->HighlightPlayer(true);
            LockControls();
        },
        [] { return GatheringManager::Instance()->isGathering; });
    RemoveMsg();
    AddDelayGathering();
    SetQuestFinished();
    AddMsg(166043, 3);
    AddMsg(261436);
    AddStep([] {
        GatheringManager::Instance()->blockGatheringCancle = false;
        GatheringManager::Instance()->blockGatheringStart = true;
        Overlay()->ShowRightLeverAnimation(true);
        Overlay()->ActivateScreen(-1, 0, 0);
        Overlay()->ActivateBattleFieldBlackScr(true);
    });
    AddStep(
        [] {
            Guidance()->ReleaseHighlightVPad();
            Overlay()->ShowRightLeverAnimation(false);
            Overlay()->ActivateScreen(0, 0, 0);
            Guidance()->HighlightPlayer(false);
        },
        [] { return !GatheringManager::Instance()->isGathering; });
    AddPause(0.5f);
}

void MainTutorialStepController::TutorialFinish() {
    TalkIsOver();
    AddTracking();
    AddStep([] { Tutorial()->OnTutorialCompleteReward(); });
}
