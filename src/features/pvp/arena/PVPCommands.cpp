#include "features/pvp/arena/PVPCommands.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Numbers.h"
#include "features/dungeon/DungeonTerms.h"
#include "features/pvp/arena/GameScene_MultiBrawl.h"
#include "features/pvp/arena/PVPFieldUI.h"
#include "features/pvp/arena/PVPResultUI.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/effects/EffectManager.h"
#include "game/events/AchieveDataManager.h"
#include "game/field/fight/Fighters.h"
#include "game/field/fight/Revive.h"
#include "game/guild/GuildManager.h"
#include "game/hub/FieldPush.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/PartyManager.h"
#include "game/travel/CommonUtilScene.h"
#include "game/travel/WayOut.h"
#include "ground/core/CatchAndLog.h"
#include "ground/core/Debugs.h"
#include "ground/core/PerHero.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/ResultCode.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/character/OwnData.h"

using namespace Fighters;

namespace {

/// Data from the reply to the start request, kept until the arena has loaded.
struct Entry {
    int teamValue = -1; // -1: no team
    double endsAt = 0;  // end of the match, in real time
};
PerHero<Entry> entry;

/// Sets the team and score from a character's record.
void Enlist(const Record& record, const UserCharacterData& data, bool changeOutline) {
    const auto arena = GameScene_MultiBrawl::Current();
    if (!arena) return;
    const RecordReader read("fighter", *record);
    const int start = ArenaScore::AtStart(GameScene_MultiBrawl::PVPSeasonInfo().pvpType).score;
    arena->SetTeam(data.CID, data.Name(), read.Get<int>("f"), read.Or("p", start), changeOutline);
}

} // namespace

// Entering.

void PVPCommands::PVP_StartPVP() {
    const auto own = OwnCharacter();
    if (!own || own->characterState->isDying || !DungeonTerms::HoldsWeapon()) return;
    const auto parties = PartyManager::Instance();
    if (parties->CheckTryForbiddenAction()) return;
    parties->g_OnPartyInviteRequestCancel();
    if (!OwnChannel().OnChoice()) return;
    if (parties->g_bClientIsOnParty()) parties->Request_LeaveParty(); // the player is the only member
    if (!Protocol::REQUEST_START_FREEPVP->Send()) OwnChannel().OnRefused();
}

FIELD_RESULT(REQUEST_START_FREEPVP, OnResult_Start_FreePVP) {
    if (isSuccess) {
        const RecordReader read("start of a match", *push);
        *entry = {read.Or("f", -1), Clock::RealTime() + static_cast<double>(read.Get<int64_t>("t")) / 1000};
        return;
    }
    OwnChannel().OnRefused();
    if (code == ResultCode::PLAYER_ALREADY_DIE && OwnCharacter()) OwnCharacter()->playerHealth->StartPlayDeath(0);
}

/// Leaves the arena if the match can't be shown.
static void GiveUp(MultiGameManager& hub, GameScene_MultiBrawl& arena) {
    hub.channelInfo.isWaitingMapLoad = false; // or else the reply to the leave request would be delayed
    WayOut::NeedsNoConsent();
    arena.ExitPVP();
}

static void BeginMatch(MultiGameManager& hub, const Record& push, double loadingSince) try {
    const auto arena = GameScene_MultiBrawl::Current();
    if (!arena) return;
    if (entry->teamValue >= 0) arena->SetPlayerTeam(entry->teamValue);
    if (push->ContainsKey("3")) arena->SetMonsters(push->GetGSArray("3"));
    arena->StartPVP(static_cast<float>((entry->endsAt - Clock::RealTime()) * 1000)); // without the time spent loading
    CatchAndLog("the arena's players", [&] {
        CommonUtil::ProcessAllCharacterInfo(
            push, static_cast<float>(Clock::RealTime() - loadingSince),
            [](const Record& record, const auto& data) { Enlist(record, *data, false); });
    });
    const int mapIndex = GameScene_MultiBrawl::PVPSeasonInfo().mapIndex;
    if (const MAPDATA* map = MapDataManager::Instance()->GetMAPDataByMapIndex(mapIndex)) {
        hub.requestMapData = RequestMapData(*map);
        return hub.ProcessStartGame();
    }
    Debugs::LogError(Format("The arena has no map {0}", mapIndex));
    GiveUp(hub, *arena);
} catch (...) {
    PlatformLog::CurrentException("a match's beginning");
    if (const auto arena = GameScene_MultiBrawl::Current()) GiveUp(hub, *arena);
}

FIELD_RESULT(RESULT_PVPMAP_ALL_CHARINFO, OnResult_PVP_AllCharInfo) {
    if (!isSuccess) return OwnChannel().OnRefused();
    if (!FindOwnData()) return; // no hero has joined yet
    AchieveDataManager::Instance()->EnterEventCheck(AchieveDataManager::ENTER::PVP, -1);
    CommonUtil::ProcessChannelInfo(push);
    hub.OnPlayerExit();
    CharacterManager::Instance()->RemoveAllCharGameObjects(false);
    MonsterSpawnManager::Instance()->ForgetMonsterSyncData();
    GameSceneManager::Instance()->LoadScene(GameScene::PVP,
                                            [&hub, push, since = Clock::RealTime()] { BeginMatch(hub, push, since); });
}

// Other players.

FIELD_PUSH(RESULT_ENTER_PVPMAP, OnResult_EnterPVPMap) {
    if (!GameScene_MultiBrawl::Current() || !push->ContainsKey("1")) return;
    hub.ProcessCharInfoPacket(push->GetGSObject("1"), true, 0,
                              [](const Record& record, const auto& data) { Enlist(record, *data, true); });
}

FIELD_PUSH(RESULT_EXIT_PVPMAP, OnResult_ExitPVPMap) {
    const int cid = push->GetInt("1");
    const auto arena = GameScene_MultiBrawl::Current();
    if (!arena || IsOwnCharacter(cid)) return;
    EffectManager::Instance()->CreateTeleportEffect(cid);
    arena->PlayerExit(cid);
    CharacterManager::Instance()->RemoveCharGameObject(cid);
    CharacterManager::Instance()->RemoveCharacterData(cid);
}

FIELD_RESULT(REQUEST_PVP_REVIVAL_PLAYER, OnResult_PVPRevival) {
    if (!isSuccess) {
        if (code == ResultCode::NOT_ENOUGHT_DIA) OrvaneUIManager::YesPopup(PurchaseTexts::DiamondsLack);
        return;
    }
    const RecordReader read("revival", *push);
    if (!read.Has("1")) return;
    const int cid = read.Get<int>("1"), dia = read.Get<int>("5");
    if (IsOwnCharacter(cid)) DeductPrice(PayType::DIA, dia);
    const auto revived = Character(cid);
    if (!revived) return;
    revived->playerMovement->SetToPosition(static_cast<float>(read.Get<int>("3")) * 0.01f,
                                           static_cast<float>(read.Get<int>("4")) * 0.01f);
    ReviveCharacter(*revived, read.Has("2") ? std::optional(read.Get<int>("2")) : std::nullopt);
}

// End of the match.

void PVPCommands::PVP_Request_Result() {
    if (Protocol::REQUEST_END_FREEPVP->Send()) return;
    if (const auto arena = GameScene_MultiBrawl::Current()) arena->ExitPVP(); // no reply will come
}

int PVPCommands::GetPVPGameScore(int cid) {
    const auto display = BattleFieldUI::Instance()->pvpUI;
    return display ? display->GetPVPGameScore(cid) : 0;
}

/// "7" defines the order of the players, and "6" has their points.
static std::vector<PVPPlayerResult> ReadResults(const GSObject& push) {
    const RecordReader top("results", push);
    const bool isMelee = GameScene_MultiBrawl::PVPSeasonInfo().IsMelee();
    const size_t count = top.Objects("6").size();
    std::vector<PVPPlayerResult> results;
    for (const Record& each : top.Objects("7")) {
        const RecordReader read("honour", *each);
        if (results.size() < count) results.push_back({.cid = read.Get<int>("0"), .honorPoint = read.Get<int>("2")});
    }
    for (const Record& each : top.Objects("6")) {
        const RecordReader read("result", *each);
        const auto row = std::ranges::find(results, read.Get<int>("0"), &PVPPlayerResult::cid);
        if (row == results.end()) continue;
        read("1", row->rankPoint)("3", row->victoryPoint)("4", row->addPoint)("5", row->outcome);
        read("6", row->userGamePoint)("f", row->killCount)("d", row->accruedDamage);
        if (isMelee) row->gameScore = PVPCommands::GetPVPGameScore(row->cid);
        if (read.Has("gq") && IsOwnCharacter(row->cid))
            GuildManager::Instance()->SetQuestCount(eQuestCompleteType::PLAY_PVP, read.Get<int>("gq"));
    }
    return results;
}

FIELD_RESULT(REQUEST_END_FREEPVP, OnResult_PVPReward) {
    const auto arena = GameScene_MultiBrawl::Current();
    if (!isSuccess && arena && arena->GoOn()) return;
    std::optional<std::vector<PVPPlayerResult>> results;
    if (isSuccess) CatchAndLog("a match's results", [&] { results = ReadResults(*push); });
    if (!results) {
        if (arena) arena->ExitPVP();
        return;
    }
    if (arena) arena->ReceivedEndPacket();
    OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_PVP_RESULT,
                                   std::make_shared<Window_PVPResult>(std::move(*results)));
    if (arena) SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_PVP_END);
}

// Leaving.

static void ReturnToField(const Record& reply) {
    CharacterManager::Instance()->RemoveAllCharGameObjects(false);
    NextMap() = {}; // so that an unreadable reply doesn't lead back into the arena's map
    CommonUtil::ProcessExitToField(reply);
}

void PVPCommands::PVP_Quit() {
    MultiGameManager& hub = *MultiGameManager::Instance();
    const auto stay = [] {
        OwnChannel().OnRefused();
        const auto arena = GameScene_MultiBrawl::Current();
        if (arena) WayOut::LeadsOnFromRefusal() ? arena->OnLeave() : arena->LeaveFailed();
    };
    hub.channelInfo.OnRequest(); // sent even while another request is pending, since the player must be able to leave
    const auto answered = [stay](bool isSuccess, const Record& reply, const ResultCode*) {
        if (!isSuccess) return stay();
        if (const auto arena = GameScene_MultiBrawl::Current()) arena->OnLeave();
        GameSceneManager::Instance()->LoadScene(GameScene::Field, [reply] { ReturnToField(reply); });
    };
    if (!Protocol::REQUEST_OUT_FREE_PVP_DUNGEON->Send(Keys({}), Bound(&hub, answered))) stay();
}
