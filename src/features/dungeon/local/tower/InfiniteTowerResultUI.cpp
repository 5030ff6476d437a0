#include "features/dungeon/local/tower/InfiniteTowerResultUI.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "features/dungeon/local/LocalGameCommands.h"
#include "game/Window.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/ui/widgets/effects/UIAnimations.h"

COMPONENT(InfiniteTowerResultUI);

static constexpr int FloorClearedText = 264258, FloorFailedText = 264259, TopText = 264260;

void InfiniteTowerResultUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("titleTMesh", titleTMesh);
    f("newRecordImprovementTMesh", newRecordImprovementTMesh);
    f("curClearTimeTMesh", curClearTimeTMesh);
    f("bestClearTimeTMesh", bestClearTimeTMesh);
    f("newRecordPanelRoot", newRecordPanelRoot);
    f("newRecord", newRecord);
    f("newRecordImprovementPanelRoot", newRecordImprovementPanelRoot);
    f("bestRecordPanelRoot", bestRecordPanelRoot);
    f("firstClearRewardPanelRoot", firstClearRewardPanelRoot);
    f("seasonChanged", seasonChanged);
    f("cheer", cheer);
    f("nextFloorButton", nextFloorButton);
    f("gifts", gifts);
    f("entrance", entrance);
    f.Action("NextFloor", &InfiniteTowerResultUI::OnClickNextFloor);
    f.Action("Quit", &InfiniteTowerResultUI::OnClickQuit);
}

static bool IsLast(const InfiniteTowerData& stage) {
    return !InfiniteTowerDataManager::Instance()->GetMonsterTowerData(stage.GetMonsterTowerFloor() + 1);
}

void InfiniteTowerResultUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    const Run run{request.GetValue<const InfiniteTowerData*>("INFINITE_TOWER_DATA"),
                  request.GetValue<int>("CUR_CLEAR_TIME_IN_MILLISEC"),
                  request.GetValue<int>("BEST_CLEAR_TIME_IN_MILLISEC"), request.GetValue<bool>("IS_FIRST_CLEAR")};
    const bool isCleared = request.GetValue<bool>("RESULT");
    closeAvailableTimer = 2;
    for (const auto& part : {newRecordPanelRoot, newRecord, newRecordImprovementPanelRoot, bestRecordPanelRoot,
                             firstClearRewardPanelRoot, seasonChanged, nextFloorButton})
        part->SetActive(false);
    titleTMesh->SetText(Format(cText::GetText(!isCleared           ? FloorFailedText
                                              : IsLast(*run.stage) ? TopText
                                                                   : FloorClearedText),
                               run.stage->GetMonsterTowerFloor()));
    cheer->SetActive(isCleared);
    if (isCleared) ShowClear(run);
    if (request.data.contains("SEASON_FINISHED")) ShowSeasonEnd();
    UIAnimationSystem::StartAnimation(this, entrance, nullptr);
}

void InfiniteTowerResultUI::ShowClear(const Run& run) {
    const bool isFaster = !run.isFirst && run.time < run.best;
    newRecordPanelRoot->SetActive(true);
    curClearTimeTMesh->SetText(ConvertSecToText(run.time));
    newRecord->SetActive(run.isFirst || isFaster);
    newRecordImprovementPanelRoot->SetActive(isFaster);
    if (isFaster) newRecordImprovementTMesh->SetText("-" + ConvertSecToText(run.best - run.time));
    bestRecordPanelRoot->SetActive(!run.isFirst);
    bestClearTimeTMesh->SetText(ConvertSecToText(run.best));
    firstClearRewardPanelRoot->SetActive(run.isFirst);
    if (run.isFirst) gifts->Show(run.stage->GetGifts());
    nextFloorButton->SetActive(run.isFirst && !IsLast(*run.stage));
}

void InfiniteTowerResultUI::ShowSeasonEnd() {
    for (const auto& part :
         {newRecord, newRecordPanelRoot, bestRecordPanelRoot, firstClearRewardPanelRoot, nextFloorButton, cheer})
        part->SetActive(false);
    seasonChanged->SetActive(true);
}

std::string InfiniteTowerResultUI::ConvertSecToText(int millisec) {
    return Format("{0:00}:{1:00}:{2:00}", millisec / 60'000 % 60, millisec / 1000 % 60, millisec / 10 % 100);
}

void InfiniteTowerResultUI::OnClickNextFloor() {
    const InfiniteTowerData* played = LocalGameCommands::LocalGameData();
    const auto* next = InfiniteTowerDataManager::Instance()->GetMonsterTowerData(played->GetMonsterTowerFloor() + 1);
    Close(); // close first, since a refused start reopens this window
    if (next) LocalGameCommands::StartLocalGame(*next, eLocalGameType::INFINITE_TOWER);
}

void InfiniteTowerResultUI::OnClickQuit() {
    LocalGameCommands::LeaveIfInside();
    Close();
}

void InfiniteTowerResultUI::OnFrame() { closeAvailableTimer -= Clock::DeltaTime(); }

bool InfiniteTowerResultUI::OnClickBackBtn() {
    if (closeAvailableTimer <= 0) OnClickQuit();
    return false;
}
