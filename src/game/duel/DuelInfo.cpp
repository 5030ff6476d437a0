#include "game/duel/DuelInfo.h"

#include "engine/Format.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerForce.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/duel/PvPManager.h"
#include "game/hub/DamageProcessor.h"
#include "game/hub/FieldEvents.h"
#include "game/hub/GameScene_Base.h"
#include "game/party/PartyMsgBar.h"
#include "ground/core/time/TimeScheduler.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/OwnData.h"

static constexpr float Countdown = 3;
static constexpr int WinnerText = 269429;

static std::string NameOf(int cid) {
    const auto data = CharacterManager::Instance()->GetUserCharacterData(cid);
    return data ? data->Name() : "";
}

std::string DuelInfo::KeyOf(int challengerCid, int championCid) {
    return Format("a{0}z{1}", challengerCid, championCid);
}

void DuelInfo::StartDuel(int newChallengerCid, int newChampionCid) {
    challengerCid = newChallengerCid;
    championCid = newChampionCid;
    key = KeyOf(challengerCid, championCid);
    challengerName = NameOf(challengerCid);
    championName = NameOf(championCid);
    const auto own = FindOwnData();
    isMyDuel = own && Has(own->CID);
    targetCid = isMyDuel ? OpponentOf(own->CID) : 0;

    running = std::make_unique<Handlers>();
    SetupEndEvents(); // leaving during the countdown also loses the duel
    OnDuelReadyToStart(challengerCid);
    if (isMyDuel) {
        PvPManager::Instance()->OnMyDuelReadyToStart();
        SocialMotionManager::Instance()->OnDuelCountdown();
    }
    TimeScheduler::Instance()->EnlistSingleTimer(Countdown, Bound(running.get(), [this] { Begin(); }));
}

void DuelInfo::Begin() {
    if (isMyDuel) EnableHits(true);
    eDuelState = E_DUEL_STATE::PLAYING;
    OnDuelStart(*this);
    if (isMyDuel) PvPManager::Instance()->OnMyDuelStart();
}

void DuelInfo::SetupEndEvents() {
    const auto leaves = [this](int cid) {
        if (Has(cid)) EndDuel(OpponentOf(cid));
    };
    InField().OnOtherPlayerExit.Add(running.get(), leaves);
    InField().OnPlayerExit.Add(running.get(), [leaves] {
        if (const auto own = FindOwnData()) leaves(own->CID);
    });
    for (const int cid : {challengerCid, championCid})
        if (const auto fighter = CharacterManager::Instance()->GetPlayerCharacterInit(cid))
            for (Signal<>* dies : {&fighter->playerHealth->OnPvPDeath, &fighter->playerHealth->OnDeath})
                dies->Add(running.get(), [this, cid] { EndDuel(OpponentOf(cid)); });
}

void DuelInfo::EnableHits(bool on) const {
    const auto scene = GameScene_Base::Current();
    if (scene && scene->damageProcessor) scene->damageProcessor->enableRestrictedPvP = on;
    on ? PlayerForce::AddEnemy(targetCid) : PlayerForce::RemoveEnemy(targetCid);
}

void DuelInfo::EndDuel(int winnerCid) {
    if (!running) return;
    const std::string& winner = winnerCid == challengerCid ? challengerName : championName;
    PartyMsgBar::Show(4, Format(cText::GetText(WinnerText), CustomTextMesh::StripSymbols(winner)));
    Finish();
}

void DuelInfo::Abandon() {
    if (running) Finish();
}

void DuelInfo::Finish() {
    const auto self = shared_from_this(); // keeps this duel alive when the manager removes it
    running = nullptr;
    eDuelState = E_DUEL_STATE::NONE;
    if (isMyDuel) EnableHits(false);
    OnDuelEnd(*this);
    if (isMyDuel) PvPManager::Instance()->OnMyDuelEnd();
}
