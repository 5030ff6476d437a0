#include "game/duel/PvPManager.h"

#include "engine/Format.h"
#include "game/character/player/PlayerForce.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/duel/DuelInfo.h"
#include "game/duel/PVPSettings.h"
#include "game/hub/FieldPush.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/party/PartyMsgBar.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/popups/OneAnswer.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/Lessons.h"
#include "user/character/UserCharacterData.h"

COMPONENT(PvPManager);

static constexpr int ChallengedText = 269424, ChallengeText = 269397, RefuseText = 261960;
static constexpr int RefusedText = 269425, GiveUpText = 269428;

static std::string WithName(int textId, const std::string& name) {
    return Format(cText::GetText(textId), CustomTextMesh::StripSymbols(name));
}

SimplePlayerInfo::SimplePlayerInfo(int uid, int cid, std::string name, int roomIndex, std::string accountKey)
    : uid(uid), cid(cid), name(std::move(name)), roomIndex(roomIndex), accountKey(std::move(accountKey)) {}

SimplePlayerInfo::SimplePlayerInfo(const UserCharacterData& player)
    : SimplePlayerInfo(player.UID, player.CID, player.Name(), player.RoomIndex, "") {}

bool PvPManager::EnableDuel() {
    const auto settings = CustomConfig::PVPSettings();
    return settings && settings->enableDuel;
}

bool PvPManager::CheckAvailableScene() {
    if (Lessons::isPlayingMainTutorial()) return false; // the tutorial blocks the buttons, including "Give up"
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    return scene == GameScene::Field || scene == GameScene::House;
}

bool PvPManager::isPlayingDuel(int cid) const {
    return std::ranges::any_of(duelInfoMap, [cid](const auto& each) { return each.second->Has(cid); });
}

bool PvPManager::isThisClientPlayingDuel() const {
    return myDuelInfo && myDuelInfo->eDuelState == DuelInfo::E_DUEL_STATE::PLAYING;
}

bool PvPManager::IsCountingDown() const { return myDuelInfo && myDuelInfo->CountsDown(); }

bool PlayerForce::IsInDuel() { return PvPManager::Instance()->isThisClientPlayingDuel(); }
bool IsDuelCountedDown() { return PvPManager::Instance()->IsCountingDown(); }

void PvPManager::ChallengeToDuel(const SimplePlayerInfo& info) {
    if (isPlayingDuel(info.cid) || !CheckAvailableScene()) return;
    const auto answered = [name = info.name](bool isSuccess, const Record&, const ResultCode*) {
        // the server refuses if the other player has left
        if (isSuccess) PartyMsgBar::Show(3, WithName(ChallengedText, name));
    };
    Protocol::REQUEST_FIELD_PVP_REQUEST->Send(Keys({{"1", info.cid}, {"2", info.uid}, {"3", info.name}}), answered);
    (*challenged)[info.cid] = info.name;
}

void PvPManager::AccpetDuel(const SimplePlayerInfo& info) {
    if (isThisClientPlayingDuel()) return;
    Protocol::REQUEST_FIELD_PVP_REQUEST_OK->Send(Keys({{"1", info.cid}, {"2", info.uid}, {"3", info.accountKey}}));
}

void PvPManager::DeclineDuel(const SimplePlayerInfo& info) {
    if (!isThisClientPlayingDuel()) Protocol::REQUEST_FIELD_PVP_REQUEST_REJECT->Send(Keys({{"1", info.accountKey}}));
}

void PvPManager::StopDuel() {
    const auto question = OrvaneUIManager::YesNoPopup(
        cText::GetText(GiveUpText), [] { Protocol::REQUEST_FIELD_PVP_GIVEUP->Send(Keys({})); });
    OnMyDuelEnd.Add(question.Get(), &OrvaneUIControl::CloseIfNotDestoried);
}

void PvPManager::OnDeclined(int cid) {
    if (const auto one = challenged->extract(cid)) PartyMsgBar::Show(3, WithName(RefusedText, one.mapped()));
}

void PvPManager::StartDuel(int challengerCid, int championCid) {
    for (const int cid : {challengerCid, championCid}) OnChallengeOver(cid);
    const std::string key = DuelInfo::KeyOf(challengerCid, championCid);
    if (const auto old = duelInfoMap.find(key); old != duelInfoMap.end()) std::shared_ptr(old->second)->Abandon();
    const auto duel = duelInfoMap[key] = std::make_shared<DuelInfo>();
    duel->OnDuelEnd.Add(this, [this](const DuelInfo& ended) { duelInfoMap.erase(std::string(ended.key)); });
    duel->StartDuel(challengerCid, championCid);
    if (!duel->isMyDuel) return;
    myDuelInfo = duel;
    OrvaneUIManager::Instance()->CloseAllUI(); // close all windows, as they would cover the fight
}

void PvPManager::AbandonAll() {
    for (const auto& [key, duel] : std::map(duelInfoMap)) duel->Abandon();
}

void PvPManager::OnStart() {
    GameSceneManager::Instance()->OnStartSceneChange.Add(this, [this](const GameScene*) { AbandonAll(); });
}

void PvPManager::OnGivenUp(int loserCid, int winnerCid) {
    for (const std::string& key : {DuelInfo::KeyOf(winnerCid, loserCid), DuelInfo::KeyOf(loserCid, winnerCid)})
        if (const auto found = duelInfoMap.find(key); found != duelInfoMap.end())
            return std::shared_ptr(found->second)->EndDuel(winnerCid);
}

// Pushes from the server. Challenges can come at any time, so the handlers are always registered.

/// Whether the player is on this map. Pushes that arrive during a map change are handled on the new map, where the
/// other player may not be.
static bool IsHere(int cid) { return IsOwnCharacter(cid) || CharacterManager::Instance()->GetUserCharacterData(cid); }

/// Whether a challenge or duel was made on the last map: leaving it has ended both, even if the other player came along.
static bool IsFromLastMap(const Record& push) {
    return NetworkManager::GetProtocolDelayedTime(push) > 0 && push->GetInt("4") != OwnChannel().roomID;
}

FIELD_PUSH(RESULT_FIELD_PVP_REQUEST, Response_VictimChallengeToDuel) {
    const RecordReader read("challenge", *push);
    const SimplePlayerInfo challenger(read.Get<int>("1"), read.Get<int>("2"), read.Get<std::string>("3"),
                                      read.Get<int>("4"), read.Get<std::string>("6"));
    if (IsFromLastMap(push) || !IsHere(challenger.cid)) return;
    if (!PvPManager::CheckAvailableScene()) return PvPManager::Instance()->DeclineDuel(challenger);
    // a new challenge replaces the last one from the same player
    PvPManager::Instance()->OnChallengeOver(challenger.cid);
    const OneAnswer answer([=](bool isYes) {
        isYes ? PvPManager::Instance()->AccpetDuel(challenger) : PvPManager::Instance()->DeclineDuel(challenger);
    });
    const auto question = OrvaneUIManager::YesNoPopup(
        WithName(ChallengeText, challenger.name), [=] { answer(true); }, {}, cText::GetText(ButtonTexts::Accept),
        cText::GetText(RefuseText));
    answer.EndsWith(question);
    if (!question) return;
    const auto part = [=] { // the challenge ends when the players are separated
        answer.Lapse();
        question->CloseIfNotDestoried();
    };
    const auto partFrom = [=](int cid) {
        if (cid == challenger.cid) part();
    };
    GameSettingsManager::Instance()->OnStartMapChange.Add(question.Get(), part);
    hub.OnOtherPlayerExit.Add(question.Get(), partFrom);
    PvPManager::Instance()->OnChallengeOver.Add(question.Get(), partFrom);
    if (const auto figure = CharacterManager::Instance()->GetPlayerCharacterInit(challenger.cid))
        figure->playerHealth->OnDeath.Add(question.Get(), part);
}

FIELD_PUSH(RESULT_FIELD_PVP_REQUEST_OK, Response_StartDuel) {
    const int challenger = push->GetInt("5"), champion = push->GetInt("2");
    if (!IsFromLastMap(push) && IsHere(challenger) && IsHere(champion))
        PvPManager::Instance()->StartDuel(challenger, champion);
}

FIELD_PUSH(REQUEST_FIELD_PVP_REQUEST_REJECT, Response_PVPReject) {
    if (push->ContainsKey("2"))
        // without this key, the push only confirms the hero's own refusal
        PvPManager::Instance()->OnDeclined(push->GetInt("2"));
}

FIELD_PUSH(REQUEST_FIELD_PVP_GIVEUP, Response_GiveupDuel) {
    PvPManager::Instance()->OnGivenUp(push->GetInt("2"), push->GetInt("5"));
}
