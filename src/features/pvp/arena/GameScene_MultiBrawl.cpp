#include "features/pvp/arena/GameScene_MultiBrawl.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Numbers.h"
#include "features/pvp/arena/PVPCommands.h"
#include "features/pvp/arena/PVPFieldUI.h"
#include "features/pvp/arena/PVPPlayerUI.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerForce.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/EventManager.h"
#include "game/field/fight/Fighters.h"
#include "game/hub/DamageProcessor.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/travel/WayOut.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/core/PerHero.h"
#include "ground/core/time/YieldInstructionCache.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/OwnData.h"

COMPONENT(GameScene_MultiBrawl);

using namespace Fighters;
using Player = GameScene_MultiBrawl::PVPPlayer;

static constexpr int EnteredText = 263459, LeftText = 263460, MeleeKillText = 263461, TeamKillText = 263462;
static constexpr int KilledByMonsterText = 263463, StreakText = 263464, HighScoreText = 263465;
static constexpr int StreakFrom = 3;
static constexpr size_t MostHeldNotices = 5;
static constexpr Color Green{0, 1, 0, 1}, Red{1, 0, 0, 1}, Blue{0, 0, 1, 1}, Yellow{1, 0.92f, 0.016f, 1};
static constexpr Color UsualOutline{0.29f, 0, 0, 1};
static constexpr float UsualThickness = 0.004f, ArenaThickness = 0.012f;

static const PVPSeasonData& SeasonNow() { return GameScene_MultiBrawl::PVPSeasonInfo(); }
static Ref<PVPFieldUI> Display() { return BattleFieldUI::Instance()->pvpUI; }

static std::string Wrapped(const std::string& name, int team, bool isOwn, bool isMelee) {
    const char* colour = isMelee     ? isOwn ? "[6AFF6AFF]" : "[F00FF00F]"
                         : team == 1 ? "[F00FF00F]"
                         : team == 2 ? "[0aFF0aFF]"
                                     : nullptr;
    const std::string shown = CustomTextMesh::StripSymbols(name);
    return colour ? colour + shown + "[-]" : shown;
}

Player::PVPPlayer(int cid, std::string name, int team, int score, Ref<PVPPlayerUI> plate, bool isOwn, bool isMelee)
    : ArenaScore{score}, cid(cid), name(std::move(name)), wrappedName(Wrapped(this->name, team, isOwn, isMelee)),
      teamNumber(team), playerUI(plate) {}

GameScene_MultiBrawl::GameScene_MultiBrawl() { damageProcessor = std::make_shared<DamageProcessor>(true, true, false); }

Ref<GameScene_MultiBrawl> GameScene_MultiBrawl::Current() {
    const auto scenes = GameSceneManager::Instance();
    return scenes->CurScene() == GameScene::PVP ? As<GameScene_MultiBrawl>(scenes->GameScene_Base) : nullptr;
}

UsablePotionCountUI GameScene_MultiBrawl::PotionDisplay() const {
    return Display() ? Display()->UsablePotionCount : UsablePotionCountUI();
}

PVPSeasonData& GameScene_MultiBrawl::PVPSeasonInfo() {
    static PerAccount<PVPSeasonData> season;
    return *season;
}

void GameScene_MultiBrawl::OnWake() {
    GameScene_Base::OnWake();
    GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete.Add(this, &GameScene_MultiBrawl::BeginPVP);
}

void GameScene_MultiBrawl::OnDestroy() {
    ClearAllies();
    if (CharacterManager::Instance()) ClearFieldUI();
}

// Match.

void GameScene_MultiBrawl::StartPVP(float timeLeft) {
    isEndRequested = isExitRequested = false;
    mayEndEarly = true;
    playTime = std::ceil(timeLeft / 1000); // whole seconds, so that everyone's clock changes at the same moment
    startedAt = Clock::RealTime() - (playTime - timeLeft / 1000);
    UserCharacterData& own = *FindOwnData();
    own.HPRate = SeasonNow().hpRate;
    if (const auto character = OwnCharacter()) {
        character->playerHealth->SetMaxHP(own.MaxHP());
        character->playerHealth->ResetStatus(-1, 0, 0);
    }
    if (const auto display = Display()) {
        display->ShowPVPStartNoti(SeasonNow().IsMelee());
        display->SetUI(playerTeam);
    }
    SetTeam(own.CID, own.Name(), playerTeam, ArenaScore::AtStart(SeasonNow().pvpType).score, false);
    StartRoutine(Timer());
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_START);
}

void GameScene_MultiBrawl::BeginPVP() {
    pvpBegan = true;
    StartRoutine(TellWhatWaits());
    for (const PVPPlayer& player : playerList) SetOutline(player);
    SetAllies();
    if (const auto list = std::exchange(monsters, nullptr))
        MonsterSpawnManager::Instance()->SetMonsterSyncData(*list, eMonsterSyncDataType::Pvp);
}

Routine GameScene_MultiBrawl::Timer() {
    const int totalTime = ToInt(playTime);
    for (int timePassed = 0; timePassed < totalTime; co_yield nullptr) {
        const int whole = std::min(static_cast<int>(Clock::RealTime() - startedAt), totalTime);
        if (std::exchange(timePassed, whole) == whole) continue;
        const int timeLeft = totalTime - timePassed;
        if (const auto display = Display()) display->SetTimer(timeLeft, timeLeft > RedFrom ? Yellow : Red);
        if (timePassed > 60 && timePassed % 10 == 0) TryEndPVP();
    }
    constexpr float pause = 4;
    for (;; co_yield YieldInstructionCache::WaitForSeconds(pause)) EndPVP(); // repeated until the server agrees
}

void GameScene_MultiBrawl::RequestEnd() {
    isEndRequested = true;
    pvpBegan = false;
    PVPCommands::PVP_Request_Result();
}

void GameScene_MultiBrawl::TryEndPVP() {
    if (playerList.size() <= 1 && mayEndEarly && !isEndRequested && !isExitRequested) RequestEnd();
}

void GameScene_MultiBrawl::EndPVP() {
    if (isEndRequested || isExitRequested) return;
    ResetOwnOutline();
    RequestEnd();
}

void GameScene_MultiBrawl::ReceivedEndPacket() {
    isEndRequested = true;
    ClearAllies();
}

bool GameScene_MultiBrawl::GoOn() {
    constexpr double patience = 10; // in seconds, in case the server's clock is slow
    if (Clock::RealTime() - startedAt > playTime + patience) return false;
    isEndRequested = mayEndEarly = false;
    pvpBegan = true;
    StartRoutine(TellWhatWaits());
    return true;
}

bool GameScene_MultiBrawl::AskToLeave() {
    static constexpr int leaveText = 261832;
    WayOut::Ask(leaveText, Bound(this, [this] { ExitPVP(); }), UIPriorType::system);
    return true;
}

void GameScene_MultiBrawl::ExitPVP() {
    if (!std::exchange(isExitRequested, true)) PVPCommands::PVP_Quit();
}

void GameScene_MultiBrawl::OnLeave() {
    pvpBegan = false;
    const auto own = FindOwnData();
    own->HPRate = 1000;
    if (const auto character = OwnCharacter()) character->playerHealth->SetMaxHP(own->MaxHP());
    ClearFieldUI();
    ResetOwnOutline();
    ClearAllies();
}

// Players.

Player* GameScene_MultiBrawl::Find(int cid) {
    const auto found = std::ranges::find(playerList, cid, &PVPPlayer::cid);
    return found == playerList.end() ? nullptr : &*found;
}

const Player* GameScene_MultiBrawl::EverHere(int cid) const {
    const auto found = playerHistoryDic.find(cid);
    return found == playerHistoryDic.end() ? nullptr : &found->second;
}

void GameScene_MultiBrawl::SetTeam(int cid, const std::string& name, int team, int score, bool changeOutline) {
    const auto character = Character(cid);
    if (Find(cid) || !character || !character->charUIManager) return;
    const auto plateObject = character->charUIManager->TogglePVPUI();
    const auto plate = plateObject ? plateObject->Get<PVPPlayerUI>() : nullptr;
    if (plate) plate->Init(SeasonNow().pvpType, score, team, character->playerHealth);
    const PVPPlayer& player =
        playerList.emplace_back(cid, name, team, score, plate, IsOwnCharacter(cid), SeasonNow().IsMelee());
    playerHistoryDic.insert_or_assign(cid, player);
    if (const auto display = Display()) display->AddPlayerRank(cid, name, score);
    CreateNotificationPopup(FilledText(EnteredText, {{ReplacingValueType::USER_NAME, player.wrappedName}}));
    UpdateTeamScore();
    if (changeOutline) StartRoutine(SetOutlineSoon(cid));
    SetAllies();
}

void GameScene_MultiBrawl::PlayerExit(int cid) {
    const PVPPlayer* player = Find(cid);
    if (!player) return;
    CreateNotificationPopup(FilledText(LeftText, {{ReplacingValueType::USER_NAME, player->wrappedName}}));
    if (const auto display = Display()) display->RemovePlayerRank(cid);
    playerHistoryDic.insert_or_assign(cid, *player); // keeps the points for the team's total
    std::erase_if(playerList, [cid](const PVPPlayer& each) { return each.cid == cid; });
    if (std::erase(allyList, cid)) PlayerForce::RemoveAlly(cid); // the player may return in the other team
}

bool GameScene_MultiBrawl::IsAlly(const PVPPlayer& player) const {
    return !SeasonNow().IsMelee() && !IsOwnCharacter(player.cid) && player.teamNumber == playerTeam;
}

void GameScene_MultiBrawl::SetAllies() {
    for (const PVPPlayer& player : playerList)
        if (IsAlly(player) && !std::ranges::count(allyList, player.cid)) {
            allyList.push_back(player.cid);
            PlayerForce::AddAlly(player.cid);
        }
}

void GameScene_MultiBrawl::ClearAllies() {
    for (const int cid : std::exchange(allyList, {})) PlayerForce::RemoveAlly(cid);
}

void GameScene_MultiBrawl::ClearFieldUI() {
    const auto turnOff = [](const Ref<PlayerCharacterInit>& character) {
        if (character && character->charUIManager) character->charUIManager->TurnOffPVPUI();
    };
    for (const PVPPlayer& player : playerList) turnOff(Character(player.cid));
    turnOff(OwnCharacter());
}

static void Outline(const Ref<PlayerCharacterInit>& character, Color colour, float thickness) {
    if (!character) return;
    CustomUtils::ChangeOutlineColor(character->modelRoot, colour);
    CustomUtils::ChangeOutlineThickness(character->modelRoot, thickness);
}

void GameScene_MultiBrawl::SetOutline(const PVPPlayer& player) const {
    const bool isFriend = !SeasonNow().IsMelee() && player.teamNumber == playerTeam;
    Outline(Character(player.cid), IsOwnCharacter(player.cid) ? Green : isFriend ? Blue : Red, ArenaThickness);
}

Routine GameScene_MultiBrawl::SetOutlineSoon(int cid) {
    do co_yield nullptr; // until the player's model has been built
    while (Character(cid) && !Character(cid)->CurrentModel());
    if (const PVPPlayer* player = Find(cid)) SetOutline(*player);
}

void GameScene_MultiBrawl::ResetOwnOutline() { Outline(OwnCharacter(), UsualOutline, UsualThickness); }

// Kills.

void GameScene_MultiBrawl::UserUserKill(int killerID, int victimID) {
    PVPPlayer* killer = Find(killerID);
    PVPPlayer* victim = Find(victimID);
    if (!killer) Debugs::LogError(Format("Killer {0} is missing", killerID));
    if (!victim) Debugs::LogError(Format("Victim {0} is missing", victimID));
    if (!killer || !victim) return;
    const int worth = SeasonNow().teamKillPoint;
    killer->Kill(*victim, SeasonNow().pvpType, worth);
    ShowScores(*killer);
    if (SeasonNow().IsMelee()) ShowScores(*victim);
    CreateNotificationPopup(FilledText(SeasonNow().IsMelee() ? MeleeKillText : TeamKillText,
                                       {{ReplacingValueType::USER_NAME, killer->wrappedName},
                                        {ReplacingValueType::VALUE, victim->wrappedName},
                                        {ReplacingValueType::POINT, worth}}));
    TellOfStreak(*killer);
    if (SeasonNow().IsMelee() && killer->score >= ArenaScore::High)
        CreateNotificationPopup(FilledText(HighScoreText, {{ReplacingValueType::USER_NAME, killer->wrappedName},
                                                           {ReplacingValueType::POINT, killer->score}}));
    UpdateTeamScore();
    if (!IsOwnCharacter(killerID)) return;
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_MONSTER_KILL);
    AchieveDataManager::Instance()->MonsterKillCheck(MonsterAIType::PVP_NORMAL, victimID);
    EventManager::Instance()->CheckGoalEventCount(AchieveContentType::EVENT_PVP_KILL, 1);
}

void GameScene_MultiBrawl::UserMonsterKill(int killerID, const std::string& monsterName) {
    PVPPlayer* killer = Find(killerID);
    if (!killer) return;
    killer->KillMonster(SeasonNow().teamKillPoint);
    ShowScores(*killer);
    CreateNotificationPopup(FilledText(TeamKillText, {{ReplacingValueType::USER_NAME, killer->wrappedName},
                                                      {ReplacingValueType::VALUE, monsterName},
                                                      {ReplacingValueType::POINT, SeasonNow().teamKillPoint}}));
    TellOfStreak(*killer);
    UpdateTeamScore();
}

void GameScene_MultiBrawl::MonsterKill(const std::string& monsterName, int victimID) {
    PVPPlayer* victim = Find(victimID);
    if (!victim) return;
    victim->multiKillCount = 0;
    CreateNotificationPopup(FilledText(KilledByMonsterText, {{ReplacingValueType::USER_NAME, victim->wrappedName},
                                                             {ReplacingValueType::MONSTER_NAME, monsterName}}));
}

void GameScene_MultiBrawl::ShowScores(const PVPPlayer& player) {
    if (const auto display = Display()) display->UpdateRankItem(player.cid, player.score);
    if (SeasonNow().IsMelee() && player.playerUI) player.playerUI->UpdateScore(player.score);
}

void GameScene_MultiBrawl::UpdateTeamScore() {
    const auto total = [this](eEventPVPTeam team) {
        int sum = 0;
        for (const auto& [cid, each] : playerHistoryDic) {
            const PVPPlayer* here = Find(cid);
            if (each.teamNumber == static_cast<int>(team)) sum += (here ? *here : each).score;
        }
        return sum;
    };
    const auto display = Display();
    if (display && !SeasonNow().IsMelee())
        display->SetTeamTotalScoreUI(total(eEventPVPTeam::RED), total(eEventPVPTeam::BLUE));
}

void GameScene_MultiBrawl::TellOfStreak(const PVPPlayer& killer) {
    if (killer.multiKillCount >= StreakFrom)
        CreateNotificationPopup(FilledText(StreakText, {{ReplacingValueType::USER_NAME, killer.wrappedName},
                                                        {ReplacingValueType::KILL, killer.multiKillCount}}));
}

Routine GameScene_MultiBrawl::TellWhatWaits() {
    while (GameSettingsManager::Instance()->IsDuringMapProcess()) co_yield nullptr;
    for (const std::string& each : std::exchange(notificationList, {})) CreateNotificationPopup(each);
}

void GameScene_MultiBrawl::CreateNotificationPopup(const std::string& message) {
    if (pvpBegan && !GameSettingsManager::Instance()->IsDuringMapProcess()) {
        if (const auto notices = BattleFieldUI::Instance()->notificationUI)
            notices->ShowSmallNotification_Force(message);
        return;
    }
    notificationList.push_back(message);
    if (notificationList.size() > MostHeldNotices) notificationList.erase(notificationList.begin());
}
