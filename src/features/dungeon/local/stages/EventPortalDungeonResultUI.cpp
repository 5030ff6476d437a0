#include "features/dungeon/local/stages/EventPortalDungeonResultUI.h"

#include "engine/Format.h"
#include "features/dungeon/local/GameScene_PlayLocal.h"
#include "features/dungeon/local/LocalGameCommands.h"
#include "features/dungeon/local/stages/DayDungeonSlotUIView.h"
#include "game/Window.h"
#include "game/character/player/PlayerHPPotion.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/badges/Notices.h"

COMPONENT(EventPortalDungeonResultUI);

using enum eLocalGameType;

static constexpr int StageClearedText = 262260, StageFailedText = 262259, OtherTrialsText = 262243,
                     OtherStagesText = 262242;
static constexpr int TrialText = 262247, StageText = 262246, EllyText = 260001, ExperienceText = 260007,
                     ChooseText = 925215;

void EventPortalDungeonResultUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("title", title);
    f("rewardDescription", rewardDescription);
    f("mainCaption", mainCaption);
    f("titleRoot", titleRoot);
    f("cheer", cheer);
    f("retryButton", retryButton);
    f("gifts", gifts);
    f("entrance", entrance);
    f.Action("Main", &EventPortalDungeonResultUI::OnClickMainBtn);
    f.Action("Retry", &EventPortalDungeonResultUI::OnClickRetry);
    f.Action("Leave", &EventPortalDungeonResultUI::OnClickCloseBtn);
}

void EventPortalDungeonResultUI::OnWake() {
    scene = GameScene_PlayLocal::Current();
    PlayerHPPotion::ResetPotion();
    CommonUtil::CloseUIByType(UIControlType::GAME_POPUP_SETTING);
}

std::string EventPortalDungeonResultUI::Description(eLocalGameType type, const InfiniteTowerData& stage) {
    static constexpr int days[] = {260024, 260018, 260019, 260020, 260021, 260022, 260023};
    const int name = type == DAY_DUNGEON    ? days[std::clamp(stage.day_of_week - 1, 0, 6)]
                     : type == ELLY_DUNGEON ? EllyText
                                            : ExperienceText;
    return Format(cText::GetText(type == DAY_DUNGEON ? TrialText : StageText), cText::GetText(name),
                  Difficulty::Text(stage.day_dungeon_diff));
}

void EventPortalDungeonResultUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<Window_EventDungeonResult>(data);
    const eLocalGameType type = scene->sceneData.localGameType;
    title->SetText(cText::GetText(request.IsSuccess ? StageClearedText : StageFailedText));
    rewardDescription->Object().SetActive(request.IsSuccess);
    rewardDescription->SetText(request.IsSuccess ? Description(type, *scene->sceneData.stageData) : "");
    gifts->Show(request.IsSuccess ? request.Gifts : std::vector<GiftData>());
    mainCaption->SetText(cText::GetText(type == DAY_DUNGEON ? OtherTrialsText : OtherStagesText));
    retryButton->SetActive(!request.IsSuccess);
    cheer->SetActive(request.IsSuccess);
    titleRoot->SetActive(false);
    UIAnimationSystem::StartAnimation(this, entrance, this);
}

void EventPortalDungeonResultUI::SendAnimationMessage(const std::string& animationName, const std::string& message) {
    if (animationName == "TitleAnimation" && message == "Start") titleRoot->SetActive(true);
}

void EventPortalDungeonResultUI::OnClickMainBtn() {
    const bool isDay = scene->sceneData.localGameType == DAY_DUNGEON;
    OrvaneUIManager::OpenUIControl(isDay ? UIControlType::WINDOW_DAY_DUNGEON : UIControlType::WINDOW_EXP_DUNGEON);
    Close();
}

void EventPortalDungeonResultUI::OnClickRetry() {
    const auto [type, stage] = scene->sceneData;
    const int asked = type == DAY_DUNGEON ? stage->day_dungeon_diff : stage->ed_level;
    if (!LocalGameCommands::GetPlayerLocalGameData(type)->CheckPoint(asked, true)) return;
    Close(); // close first, since a refused start reopens this window
    LocalGameCommands::StartLocalGame(*stage, type);
}

void EventPortalDungeonResultUI::OnClickCloseBtn() {
    LocalGameCommands::LeaveIfInside();
    Close();
}

bool EventPortalDungeonResultUI::OnClickBackBtn() {
    WarnInField(ChooseText);
    return false;
}
