// Each guide shows a feature once to each character; the flags of those that are done lie on the device.
#include "app/settings/UserGameSettings.h"
#include "engine/Format.h"
#include "engine/device/Preferences.h"
#include "features/guild/GuildManager.h"
#include "features/housing/scene/AccountHouseInfo.h"
#include "features/social/party/PartyManager.h"
#include "features/tutorial/TutorialButton.h"
#include "features/tutorial/TutorialSetting.h"
#include "features/tutorial/manager/GuideTutorialData.h"
#include "features/tutorial/overlay/TutorialGameWorldUI.h"
#include "features/tutorial/scripts/guide/GuideTutorialStepController.h"
#include "features/tutorial/scripts/main/MainTutorialStepController.h"
#include "game/Window.h"
#include "game/field/Resubscribe.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/ContentsOpenNotification.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/config/ContentsOpenSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "ground/net/NetworkManager.h"

using enum eGuideTutorial;

// Filled with the character's CID, so each character has flags of its own.
static constexpr const char* GUIDE_TUTORIAL_STEP_KEY = "Guide_Tutorial_Step_{0}";
static constexpr int NewContentText = 250082;

// The lists are built on the first call and stay for the whole run, so pointers to their rows may
// be kept. The conditions are stored as functions and asked anew whenever a guide is checked. In a
// row, {Party, 3, 250106, 0, inParty} opens at level 3, tells so with text 250106, has no quest
// and counts as known to whoever is in a party. Housing has no level but a quest, and its false
// makes it play even if the player has switched tutorials off.
const std::vector<GuideTutorialData>& GuideTutorialData::All() {
    static const auto inParty = [] { return PartyManager::Instance()->g_bClientIsOnParty(); };
    static const auto inGuild = [] { return GuildManager::Instance()->g_ClientHasGuild(); };
    static const auto hasHouse = [] { return AccountDataManager::Instance()->AccountHouse->HasHouse(); };
    static const std::vector<GuideTutorialData> all{
        {Party, 3, 250106, 0, inParty},
        {Friend, 4, 250085},
        {Achieve, 5, 250086},
        {PetBook, 6, 250087},
        {MonsterBook, 7, 250088},
        {ItemBook, 8, 250089},
        {Dungeon, 10, 250090},
        {PVP, 15, 250092},
        {Guild, 16, 250093, 0, inGuild},
        {Housing, 0, 0, 144901182, hasHouse, false},
        {DailyQuest},
        {ItemUpgrade},
        {ItemGrinding},
        {PetUpgrade},
        {PetEvolve},
        {PetSuperLevelUp},
        {BeautyShop},
        {HousingDetail},
        {HousingDetailLayer},
        {HousingDetailSkin},
        {HousingUpgrade},
        {HotTime},
        {FirstLevelLimitMainQuest},
        {ItemInventory},
    };
    static const std::vector<GuideTutorialData> withoutPvp = [] {
        auto rest = all;
        std::erase_if(rest, [](const GuideTutorialData& each) { return each.id == PVP; });
        return rest;
    }();
    // Read at each call. At 0 or below the PVP guide isn't found, and PlayGuideTutorial does
    // nothing with the null.
    return BasisType::PVP_LOCK->GetInt() > 0 ? all : withoutPvp;
}

static std::shared_ptr<UserCharacterData> Hero() { return CharacterManager::Instance()->CurrentUserCharacterData(); }
static int LevelOfHero() { return Hero() ? Hero()->Level() : 1; }

// Gives the first match in the order of the list, or null.
static const GuideTutorialData* First(auto matches) {
    const auto& all = GuideTutorialData::All();
    const auto found = std::ranges::find_if(all, matches);
    return found == all.end() ? nullptr : &*found;
}
const GuideTutorialData* TutorialManager::GuideOf(eGuideTutorial key) const {
    return First([=](const GuideTutorialData& each) { return each.id == key; });
}
const GuideTutorialData* TutorialManager::GuideOfLevel(int level) const {
    // Most rows have level 0; without the first test, a search for level 0 would find one that has
    // no level at all.
    return First([=](const GuideTutorialData& each) { return each.level > 0 && each.level == level; });
}
const GuideTutorialData* TutorialManager::GuideOfQuest(int questId) const {
    return First([=](const GuideTutorialData& each) { return each.quest_id > 0 && each.quest_id == questId; });
}

// At each join.

void TutorialManager::GuideTutorialInit() {
    // Also called directly by ForceGuideTutoSetting, so it must bear being run again while its
    // handlers are in place.
    GameSettingsManager::Instance()->OnStartGame.Remove(this, &TutorialManager::GuideTutorialInit);
    const Ref self(this);
    if (const auto hero = Hero())
        Resubscribe(hero->CharQuestInfo.OnAcceptQuest, self,
                    static_cast<void (TutorialManager::*)(const Quest&)>(&TutorialManager::OnGuideTutorial));
    Resubscribe(CharacterManager::Instance()->OnLevelUp, self, &TutorialManager::OnLevelUp);
    Resubscribe(OrvaneUIManager::Instance()->OnCloseAll, self, &TutorialManager::ResetGuideTutorial);
    Resubscribe(NetworkManager::Instance()->OnRestartApp, self, &TutorialManager::OnResetAppGuideSetting);
    // The order matters: the flags must be loaded before the guides are checked against them, and
    // a guide still marked as playing must be cleared, or PlayGuideTutorial would refuse to start
    // another.
    LoadGuideTutorial();
    SetGuideTutoFlag(Count);
    CheckGuideTutoSkip();
    ResetGuideTutorialExistEffect();
    CheckForceGuideTutorial();
}

void TutorialManager::LoadGuideTutorial() {
    doneGuides = 0;
    if (!Hero()) return;
    // Each character of the text is the flag of the guide with that number: "101" means that Party
    // and Achieve are done and Friend is not. A text that is too short leaves the rest undone, and
    // what goes beyond Count is ignored. A new guide inserted in the middle of the enum would
    // shift the saved flags, so it belongs right before Count.
    const std::string saved = Preferences::GetText(Format(GUIDE_TUTORIAL_STEP_KEY, Hero()->CID));
    for (size_t i = 0; i < std::min<size_t>(saved.size(), static_cast<size_t>(Count)); i++)
        if (saved[i] == '1') doneGuides |= 1u << i;
}

void TutorialManager::SaveGuideTutorial() const {
    if (!Hero()) return;
    std::string saved;
    for (int i = 0; i < static_cast<int>(Count); i++) saved += GetGuideTutoStepProcess(i) ? '1' : '0';
    Preferences::SetText(Format(GUIDE_TUTORIAL_STEP_KEY, Hero()->CID), saved);
    Preferences::Save();
}

bool TutorialManager::GetGuideTutoStepProcess(int tuto) const {
    // A number outside the enum counts as not done; the range is tested first because IsDone
    // shifts by it.
    return tuto >= 0 && tuto < static_cast<int>(Count) && IsDone(eGuideTutorial{tuto});
}

void TutorialManager::ForceGuideTutoSetting(int tuto, bool active) {
    if (!Hero() || Hero()->CID < 1 || tuto < 0 || tuto >= static_cast<int>(Count)) return;
    // Clears the bit, then sets it if active: with only Party done (binary 001), setting guide 2
    // gives 101. It has to be saved before GuideTutorialInit, which reads the flags back from the
    // device.
    doneGuides = (doneGuides & ~(1u << tuto)) | static_cast<unsigned>(active) << tuto;
    SaveGuideTutorial();
    GuideTutorialInit();
}

/// Whoever knows a feature already is done with its guide.
void TutorialManager::CheckGuideTutoSkip() {
    // For a known feature PlayGuideTutorial runs no script but finishes the guide at once, which
    // leaves the way free for the next one in the loop. Its other conditions still hold: a party
    // member of level 2 gets the Party flag only when this is checked again from level 3 on.
    for (const GuideTutorialData& each : GuideTutorialData::All())
        if (!IsDone(each.id) && each.TutoPassCondition && each.TutoPassCondition()) PlayGuideTutorial(&each, false);
    SetDisableBattleFieldMenu();
}

void TutorialManager::CheckForceGuideTutorial() {
    const Quest story = Hero() ? Hero()->CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, false) : nullptr;
    const GuideTutorialData* guide = story ? GuideOfQuest(story->Data->quest_id) : nullptr;
    if (!guide || IsDone(guide->id)) return;
    // Windows are closed before the guide starts, since ResetGuideTutorial listens to OnCloseAll
    // and would end a guide that is already playing.
    OrvaneUIManager::Instance()->CloseAllUI();
    PlayGuideTutorial(guide, false);
}

// What starts one.

static bool IsCanOpenTutorial() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    return (scene == GameScene::Field || scene == GameScene::Tutorial || scene == GameScene::House) &&
           !GameSettingsManager::Instance()->IsTimeLimitField;
}

bool TutorialManager::IsIgnoreGuide() {
    // Without the setting, guides are not ignored.
    const auto setting = CustomConfig::TutorialSetting();
    return setting && setting->IsIgnoreGuide();
}

// Does nothing unless all conditions are met. isForce lifts three of them: that the guide isn't
// done yet, that the feature isn't known, and that the place is out of monsters' reach. The level,
// the scene, the player's option and the rule of one guide at a time hold even then.
void TutorialManager::PlayGuideTutorial(const GuideTutorialData* guide, bool isForce) {
    if (!guide || IsIgnoreGuide() || (!isForce && IsDone(guide->id))) return;
    if (LevelOfHero() < guide->level || isPlayingGuideTutorial() || !IsCanOpenTutorial()) return;
    if (!UserGameSettings::TutoPlay() && guide->CanSkipByOption) return;
    const bool isKnown = !isForce && guide->TutoPassCondition && guide->TutoPassCondition();
    if (!isForce && !isKnown && !IsSafeHere()) return;
    // Marked as playing before anything else happens, because FinishGuideTutorial returns early if
    // no guide is playing and the flag would never be saved.
    SetGuideTutoFlag(guide->id);
    ClearBattleFieldMenuFX();
    if (isKnown) FinishGuideTutorial(true, true);
    else guideScript->Play(guide->id);
}

void TutorialManager::OnGuideTutorial(eGuideTutorial key, bool isForce) { PlayGuideTutorial(GuideOf(key), isForce); }

/// A guide holds the player without having been asked for, so it begins where no monster can reach him.
bool TutorialManager::IsSafeHere() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    return map && map->eMapInfoType != MapInfoType::FIELD;
}

void TutorialManager::OnGuideTutorial(const Quest& accepted) {
    auto& onStartGame = GameSettingsManager::Instance()->OnStartGame;
    // At most one quest waits: a newly accepted one replaces the one before, and a null quest
    // merely cancels the wait.
    onStartGame.Remove(std::exchange(waitsForSafety, 0));
    if (!accepted) return;
    if (!IsSafeHere()) {
        waitsForSafety = onStartGame.Add(this, [this, accepted] {
            // By then the character or the quest may have changed, so the guide goes on only if
            // the hero still holds this very quest object.
            if (Hero() && Hero()->CharQuestInfo.GetDCharQuest(accepted->Data->quest_id) == accepted) OnGuideTutorial(accepted);
        });
        return;
    }
    const QuestData& quest = *accepted->Data;
    // A hero of level 18 who accepts a main quest with limit 20 gets the guide to level limits
    // instead of the quest's own. Once that one is done, the quest's guide gets its turn.
    const bool isTooHigh = quest.eQuestType() == eQuestType::MAIN && LevelOfHero() < quest.quest_limit_lv;
    if (isTooHigh && !IsDone(FirstLevelLimitMainQuest)) OnGuideTutorial(FirstLevelLimitMainQuest, false);
    else PlayGuideTutorial(GuideOfQuest(quest.quest_id), false);
}

static bool IsLogoutScene() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    return scene == GameScene::Lobby || scene == GameScene::Login || scene == GameScene::DataCheck;
}

static void AnnounceContents() {
    const auto setting = CustomConfig::ContentsOpenSetting();
    const auto hud = BattleFieldUI::Instance();
    if (!setting) return;
    const auto contents = setting->setting.GetContentsByLevel(LevelOfHero());
    if (hud->ContentsOpenNotification) hud->ContentsOpenNotification->Reserve(contents);
    // Only the button of Party is shown or hidden here; the other contents just go into the notice
    // above.
    for (const auto& each : contents)
        if (const auto button = TutorialManager::FindTutorialButton(TutorialTag::Party);
            button && each.content == ContentsInfo::ContentsType::Party)
            button->UiItem->Object().SetActive(LevelOfHero() >= each.activationLevel);
}

void TutorialManager::OnGuideTutorial() {
    if (IsLogoutScene()) return;
    if (Project::ContainProjectType(ProjectType::Halden_Japan)) return AnnounceContents();
    // Finds a guide only for exactly this level. Features of levels that were jumped over are
    // handled by OnLevelUp.
    const GuideTutorialData* guide = GuideOfLevel(LevelOfHero());
    const auto notices = NotificationUI::OfField();
    if (!guide || IsDone(guide->id) || !notices) return;
    notices->AddNotification({NotificationType::NONE, 0, 3, cText::GetText(NewContentText),
                              LanguageDataManager::Instance()->GetLanguageByID(guide->notification_id, "TEXT_ERROR"),
                              Bound(this, [this] { OpenNewContents(); })});
}

void TutorialManager::OpenNewContents() {
    // Looked up again, since level and scene may have changed between the notice and its callback.
    const GuideTutorialData* guide = GuideOfLevel(LevelOfHero());
    if (!guide || IsLogoutScene()) return;
    SetDisableBattleFieldMenu(guide->id);
    ResetGuideTutorialExistEffect();
    OnNewGuideTutorial();
}

void TutorialManager::OnLevelUp() {
    const int level = LevelOfHero();
    bool isNew = false;
    // After a jump from level 7 to 10, ItemBook (8) is opened here, while Dungeon (10) is left to
    // its notice. Features of lower levels whose guides aren't done count as new at every
    // level-up.
    for (const GuideTutorialData& each : GuideTutorialData::All()) {
        // What opens at this very level waits for its notice (OpenNewContents).
        if (each.level <= 0 || each.level > level || (each.level == level && !IsDone(each.id))) continue;
        SetDisableBattleFieldMenu(each.id);
        isNew |= !IsDone(each.id);
    }
    if (isNew) OnNewGuideTutorial();
}

// How one ends.

void TutorialManager::ClearEventButton() {
    // Asks for the open overlay only; TutorialUI() would open one just to clear it.
    const auto overlay = OpenTutorialUI();
    if (!overlay) return;
    overlay->ClearFakeButton();
    overlay->SetTouchArea(false);
    overlay->ActivateGameUIBlackScr(false);
    overlay->ClearHighlightHelp();
}

// The two flags are independent: normality records the guide as done, clear tidies the overlay and
// ends the playing state. Without clear the guide still counts as playing, and no other can start
// until a later call clears it. The overlay is tidied even if no guide is playing.
void TutorialManager::FinishGuideTutorial(bool normality, bool clear) {
    if (clear) ClearEventButton();
    if (!isPlayingGuideTutorial()) return;
    const eGuideTutorial ended = typeOfPlayingGuideTuto;
    if (normality) {
        // Recorded before the playing state is cleared, so that listeners to OnFinishGuideTutorial
        // already find the guide done.
        doneGuides |= 1u << static_cast<int>(ended);
        SaveGuideTutorial();
        SetDisableBattleFieldMenu(ended);
    }
    if (clear) SetGuideTutoFlag(Count);
    ResetGuideTutorialExistEffect();
}

void TutorialManager::SetGuideTutoFlag(eGuideTutorial type) {
    // The new value is in place before the signals go out, so handlers that ask
    // isPlayingGuideTutorial() get the new state. Setting Count when nothing was playing, as at a
    // join, signals nothing.
    const eGuideTutorial before = std::exchange(typeOfPlayingGuideTuto, type);
    if (type != Count) OnStartGuideTutorial();
    else if (before != Count) OnFinishGuideTutorial();
}

void TutorialManager::SetDontDieTutorial(bool value) {
    _dontDieTutorial = value;
    if (const auto overlay = OpenTutorialUI()) overlay->ChangeAvtiveMask();
}

void TutorialManager::ResetGuideTutorial() {
    // Called whenever all windows close, so it must leave alone the main tutorial and a guide that
    // closes windows as part of its course (_dontDieTutorial).
    if (!OpenTutorialUI() || _dontDieTutorial || isPlayingMainTutorial() || !isPlayingGuideTutorial()) return;
    const auto side = BattleFieldUI::Instance()->sideToggleMenu;
    if (typeOfPlayingGuideTuto == Party && side && side->SelectedIndex() != 0) side->SetSelectedIndex(0);
    guideScript->Stop();
    // Not played to its end, so it isn't recorded as done and can start again.
    FinishGuideTutorial(false, true);
}

void TutorialManager::OnResetAppGuideSetting() {
    if (const auto hero = Hero())
        hero->CharQuestInfo.OnAcceptQuest.Remove(
            this, static_cast<void (TutorialManager::*)(const Quest&)>(&TutorialManager::OnGuideTutorial));
    CharacterManager::Instance()->OnLevelUp.Remove(this, &TutorialManager::OnLevelUp);
    OrvaneUIManager::Instance()->OnCloseAll.Remove(this, &TutorialManager::ResetGuideTutorial);
    // Must come before ResetGuideTutorial, which would otherwise return early and leave the guide
    // playing.
    _dontDieTutorial = false;
    ResetGuideTutorial();
    // Closed last, because ResetGuideTutorial does nothing without an open overlay. The member is
    // emptied first, so the next TutorialUI() opens a new one.
    if (const auto overlay = std::exchange(_tutorialUI, nullptr)) overlay->CloseIfNotDestoried();
}

// During a guide NPCs stay silent, except in the one to Housing.
bool TutorialManager::isCanTalkNPCTuto() const { return !isPlayingGuideTutorial() || typeOfPlayingGuideTuto == Housing; }
bool TutorialManager::isResetZPosition() const { return isPlayingTutorial() && !_dontDieTutorial; }
