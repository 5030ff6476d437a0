// Guide tutorials: each introduces a feature once to each hero. Finished ones are stored on the device.
#include "engine/Format.h"
#include "engine/Text.h"
#include "engine/device/Preferences.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerForce.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/TutorialButton.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/tutorial/GuideTutorialData.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialScripts.h"
#include "game/tutorial/TutorialSetting.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/config/ContentsOpenSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"

using Quest = std::shared_ptr<DCharQuest>;
using Guide = eGuideTutorial;

static constexpr const char* GUIDE_TUTORIAL_STEP_KEY = "Guide_Tutorial_Step_{0}";
static constexpr int NewContentText = 250082, GuideCount = static_cast<int>(Guide::Count);

GuideTutorials::GuideTutorials(TutorialManager& manager) : manager(manager), guideScript(MakeGuideTutorialScript()) {}
GuideTutorials::~GuideTutorials() = default;

static const GuideTutorialData* GuideOfQuest(int quest) {
    return quest > 0 ? GuideTutorialData::With(&GuideTutorialData::quest_id, quest) : nullptr;
}

// Called for each join.

void GuideTutorials::GuideTutorialInit() {
    const Ref self(&manager);
    GameSettingsManager::Instance()->OnStartGame.Remove(&manager, &GuideTutorials::GuideTutorialInit);
    if (const auto hero = FindOwnData())
        Resubscribe(hero->CharQuestInfo.OnAcceptQuest, self, &GuideTutorials::OnAcceptQuest);
    Resubscribe(CharacterManager::Instance()->OnLevelUp, self, &GuideTutorials::OnLevelUp);
    Resubscribe(OrvaneUIManager::Instance()->OnCloseAll, self, &GuideTutorials::ResetGuideTutorial);
    Resubscribe(NetworkManager::Instance()->OnRestartApp, self, &GuideTutorials::OnResetAppGuideSetting);
    Resubscribe(GameSettingsManager::Instance()->OnStartGame, self, &GuideTutorials::CheckGuideTutoSkip);
    if (!toldLevel) toldLevel = LevelOfHero();
    SetGuideTutoFlag(Guide::Count);
    CheckGuideTutoSkip();
    CheckForceGuideTutorial();
}

void GuideTutorials::LoadGuideTutorial() {
    doneGuides = 0;
    if (!FindOwnData()) return;
    const std::string saved = Preferences::GetText(Format(GUIDE_TUTORIAL_STEP_KEY, FindOwnData()->CID));
    for (size_t i = 0; i < std::min<size_t>(saved.size(), GuideCount); i++)
        if (saved[i] == '1') *doneGuides |= 1u << i;
}

void GuideTutorials::SaveGuideTutorial() const {
    if (!FindOwnData()) return;
    std::string saved;
    for (int i = 0; i < GuideCount; i++) saved += GetGuideTutoStepProcess(i) ? '1' : '0';
    Preferences::SetText(Format(GUIDE_TUTORIAL_STEP_KEY, FindOwnData()->CID), saved);
    Preferences::Save();
}

bool GuideTutorials::GetGuideTutoStepProcess(int tuto) const {
    return tuto >= 0 && tuto < GuideCount && IsDone(Guide{tuto});
}

void GuideTutorials::ForceGuideTutoSetting(int tuto, bool active) {
    if (!FindOwnData() || FindOwnData()->CID < 1 || tuto < 0 || tuto >= GuideCount) return;
    doneGuides = (doneGuides & ~(1u << tuto)) | static_cast<unsigned>(active) << tuto;
    SaveGuideTutorial();
    GuideTutorialInit();
}

/// Called on each map: marks a guide as finished if the player already knows its feature.
void GuideTutorials::CheckGuideTutoSkip() {
    for (const GuideTutorialData& each : GuideTutorialData::All())
        if (!IsDone(each.id) && each.TutoPassCondition && each.TutoPassCondition()) PlayGuideTutorial(&each, false);
    OpenContents::SetDisableBattleFieldMenu();
    OpenContents::ResetGuideTutorialExistEffect();
}

void GuideTutorials::CheckForceGuideTutorial() {
    const Quest story =
        FindOwnData() ? FindOwnData()->CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, false) : nullptr;
    const GuideTutorialData* guide = story ? GuideOfQuest(story->Data->quest_id) : nullptr;
    if (!guide || IsDone(guide->id)) return;
    OrvaneUIManager::Instance()->CloseAllUI();
    PlayGuideTutorial(guide, false);
}

// Starting a guide.

static bool IsCanOpenTutorial() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    return (scene == GameScene::Field || scene == GameScene::Tutorial || scene == GameScene::House) &&
           !GameSettingsManager::Instance()->IsTimeLimitField;
}

bool GuideTutorials::IsIgnoreGuide() {
    const auto setting = CustomConfig::TutorialSetting();
    return setting && setting->IsIgnoreGuide();
}

void GuideTutorials::PlayGuideTutorial(const GuideTutorialData* guide, bool isForce) {
    if (!guide || IsIgnoreGuide() || (!isForce && IsDone(guide->id))) return;
    if (LevelOfHero() < guide->level || isPlayingGuideTutorial() || !IsCanOpenTutorial()) return;
    if (!UserGameSettings::TutoPlay() && guide->CanSkipByOption) return;
    const bool isKnown = !isForce && guide->TutoPassCondition && guide->TutoPassCondition();
    if (!isForce && !isKnown && !IsSafeHere()) return;
    SetGuideTutoFlag(guide->id);
    OpenContents::ClearBattleFieldMenuFX();
    if (isKnown) FinishGuideTutorial(true, true);
    else guideScript->Play(guide->id);
}

void GuideTutorials::OnGuideTutorial(Guide key, bool isForce) {
    PlayGuideTutorial(GuideTutorialData::Of(key), isForce);
    if (!IsDone(key) && PlayingGuide() != key) GuideTutorialData::OnOpenedAlone(key);
}

/// A guide starts without being asked for and blocks the controls, so it only starts where neither monsters nor duels
/// can harm the hero.
bool GuideTutorials::IsSafeHere() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    return map && map->eMapInfoType != MapInfoType::FIELD && !IsDuelCountedDown() && !PlayerForce::IsInDuel();
}

void GuideTutorials::OnAcceptQuest(const Quest& accepted) {
    auto& onStartGame = GameSettingsManager::Instance()->OnStartGame;
    onStartGame.Remove(std::exchange(waitsForSafety, 0));
    if (!accepted) return;
    if (!IsSafeHere()) {
        waitsForSafety = onStartGame.Add(&manager, [this, accepted] {
            if (FindOwnData() && FindOwnData()->CharQuestInfo.GetDCharQuest(accepted->Data->quest_id) == accepted)
                OnAcceptQuest(accepted);
        });
        return;
    }
    const QuestData& quest = *accepted->Data;
    const bool isTooHigh = quest.eQuestType() == eQuestType::MAIN && LevelOfHero() < quest.quest_limit_lv;
    if (isTooHigh) OnGuideTutorial(Guide::FirstLevelLimitMainQuest, false);
    else PlayGuideTutorial(GuideOfQuest(quest.quest_id), false);
}

static bool IsLogoutScene() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    return scene == GameScene::Lobby || scene == GameScene::Login || scene == GameScene::DataCheck;
}

static void AnnounceContents(int above) {
    const auto setting = CustomConfig::ContentsOpenSetting();
    if (!setting) return;
    std::vector<ContentsInfo::Data> contents;
    for (int level = above + 1; level <= LevelOfHero(); level++)
        for (const auto& each : setting->setting.GetContentsByLevel(level)) contents.push_back(each);
    TutorialManager::Instance()->OnContentsOpen(contents);
    for (const auto& each : contents)
        if (const auto button = OpenContents::FindTutorialButton(TutorialTag::Party);
            button && each.content == ContentsInfo::ContentsType::Party)
            button->UiItem->Object().SetActive(LevelOfHero() >= each.activationLevel);
}

void GuideTutorials::OnCloseLevelUpNotice() {
    // the notices about new features would have to wait for the tutorial
    if (IsLogoutScene() || manager.isPlayingMainTutorial()) return;
    const int above = std::exchange(*toldLevel, LevelOfHero());
    if (Project::ContainProjectType(ProjectType::Halden_Japan)) return AnnounceContents(above);
    const auto notices = NotificationUI::OfField();
    if (!notices) return;
    std::vector<Guide> opened;
    std::vector<std::string> names;
    const auto announce = [&] {
        if (opened.empty()) return;
        notices->AddNotification({NotificationType::NONE, 0, 3, cText::GetText(NewContentText),
                                  Text::Join(", ", std::exchange(names, {})),
                                  Bound(&manager, [this, opened = std::exchange(opened, {})] {
                                      for (const Guide key : opened) OpenNewContents(key);
                                  })});
    };
    for (const GuideTutorialData& guide : GuideTutorialData::All()) {
        if (guide.level <= above || guide.level > toldLevel || IsDone(guide.id)) continue;
        opened.push_back(guide.id);
        names.push_back(LanguageDataManager::Instance()->GetLanguageByID(guide.notification_id, "TEXT_ERROR"));
        constexpr size_t mostNames = 2; // more wouldn't fit, and shrink
        if (names.size() == mostNames) announce();
    }
    announce();
}

void GuideTutorials::OpenNewContents(Guide key) {
    if (IsLogoutScene()) return;
    OpenContents::SetDisableBattleFieldMenu(key);
    OpenContents::ResetGuideTutorialExistEffect();
    OnNewGuideTutorial();
}

void GuideTutorials::OnLevelUp() {
    const int level = LevelOfHero();
    bool isNew = false;
    for (const GuideTutorialData& each : GuideTutorialData::All()) {
        // Features unlocked by this level-up wait for their notice (OpenNewContents).
        if (each.level <= 0 || each.level > level || (each.level > toldLevel && !IsDone(each.id))) continue;
        OpenContents::SetDisableBattleFieldMenu(each.id);
        isNew |= !IsDone(each.id);
    }
    if (isNew) OnNewGuideTutorial();
}

// Ending a guide.

void GuideTutorials::ClearEventButton() {
    const auto overlay = manager.OpenTutorialUI();
    if (!overlay) return;
    overlay->ClearFakeButton();
    overlay->SetTouchArea(false);
    overlay->ActivateGameUIBlackScr(false);
    overlay->ClearHighlightHelp();
}

void GuideTutorials::FinishGuideTutorial(bool normality, bool clear) {
    if (clear) ClearEventButton();
    if (!isPlayingGuideTutorial()) return;
    const Guide ended = playingGuide;
    if (normality) {
        *doneGuides |= 1u << static_cast<int>(ended);
        SaveGuideTutorial();
        OpenContents::SetDisableBattleFieldMenu(ended);
    }
    if (clear) SetGuideTutoFlag(Guide::Count);
    OpenContents::ResetGuideTutorialExistEffect();
}

void GuideTutorials::SetGuideTutoFlag(Guide type) {
    const Guide before = std::exchange(*playingGuide, type);
    if (type != Guide::Count) (*OnStartGuideTutorial)();
    else if (before != Guide::Count) (*OnFinishGuideTutorial)();
}

void GuideTutorials::SetDontDieTutorial(bool value) {
    dontDie = value;
    if (const auto overlay = manager.OpenTutorialUI()) overlay->ChangeAvtiveMask();
}

void GuideTutorials::ResetGuideTutorial() {
    if (!manager.OpenTutorialUI() || dontDie || manager.isPlayingMainTutorial() || !isPlayingGuideTutorial()) return;
    const auto side = BattleFieldUI::Instance()->sideToggleMenu;
    if (PlayingGuide() == Guide::Party && side && side->SelectedIndex() != 0) side->SetSelectedIndex(0);
    guideScript->Stop();
    FinishGuideTutorial(false, true);
}

void GuideTutorials::OnResetAppGuideSetting() {
    if (const auto hero = FindOwnData())
        hero->CharQuestInfo.OnAcceptQuest.Remove(&manager, &GuideTutorials::OnAcceptQuest);
    CharacterManager::Instance()->OnLevelUp.Remove(&manager, &GuideTutorials::OnLevelUp);
    OrvaneUIManager::Instance()->OnCloseAll.Remove(&manager, &GuideTutorials::ResetGuideTutorial);
    dontDie = false;
    ResetGuideTutorial();
    manager.CloseTutorialUI();
}
