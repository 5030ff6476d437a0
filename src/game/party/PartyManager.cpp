#include "game/party/PartyManager.h"

#include "engine/Clock.h"
#include "game/character/player/CharacterManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/PartyCommands.h"
#include "game/world/CommonUtilField.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/scenes/GameScene.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/data/tables/constants/SocialValues.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(PartyManager);

using enum E_PARTY_TYPE;

static constexpr int FirstLevel = 3; // lower levels can't use parties
static constexpr float lookAgainIn = 5;

static PerHero<bool> lostParty; // the party was lost with the connection; a quick reconnect restores it

void PartyManager::OnWake() {
    const auto characters = CharacterManager::Instance();
    characters->OnCreateCharEvent.Add(this, [this](int cid, const auto&) { SetupTarget(cid); });
    characters->OnRemoveCharEvent.Add(this, &PartyManager::ClearTarget);
    for (auto* moved : {&g_OnClientPartyMemberSetup, &g_OnClientPartyMemberCleared, &g_OnClientJoinPartyMember})
        moved->Add(this, [this](const Member& member) {
            if (!member->m_bIsClientCharacter()) LookForMembers();
        });
}

void PartyManager::OnStart() {
    const auto world = GameSettingsManager::Instance();
    world->OnStartGame.Add(this, [this] {
        g_bMapChanging = false;
        LookForMembers();
        GlobalDispatchTimer::Instance()->PushTimerJob( // waits a second, until held-back messages have been handled
            Bound(this, [this] {
                if (std::exchange(*lostParty, false) && !g_ClientParty) g_OnShowPartyMsg(E_PARTY_MSG::LEAVE);
            }),
            1);
    });
    world->OnStartMapChange.Add(this, [this] { g_OnHidePartyMsgBar(); });
    world->OnCompletedMapChange.Add(this, [this] { g_OnShowPartyMsgBar(); });
    const auto hud = BattleFieldUI::Instance();
    hud->g_OnHideBattleFieldUI.Add(this, [this] { g_OnHidePartyMsgBar(); });
    hud->g_OnShowBattleFieldUI.Add(this, [this] { g_OnShowPartyMsgBar(); });
    g_OnTryForbiddenAction.Add(this, [this] { g_OnShowPartyMsg(E_PARTY_MSG::FORBIDDEN_ACTION); });
    const auto network = NetworkManager::Instance();
    network->OnRestartApp.Add(this, &PartyManager::ClearAll);
    // this event isn't raised when the hero changes servers to join a party
    network->OnReconnect.Add(this, [this](bool) { EndAccept(); });
}

void PartyManager::OnFrame() {
    const float seconds = Clock::DeltaTime();
    if (!m_bPartyPromoteKey && (*m_fLastPartyPromoteTimer += seconds) > Constants::D_PARTY_PROMOTE_WAITINGTIME) {
        m_bPartyPromoteKey = true;
        g_OnUpdatedPromoteKey();
    }
    AdvanceInvites(seconds);
    AdvanceLooking(seconds);
}

void PartyManager::ClearAll() {
    *lostParty |= g_ClientParty && g_ClientParty->m_nPartyMemberCount() > 1;
    StopFollowing();
    ClearAcceptMember();
    DestroyAllPartys();
    ClearInviteSendList();
}

// Searching.

bool PartyManager::g_bIsClientPartyLeader() const {
    return g_ClientPartyMember && g_ClientPartyMember->m_eClass == E_PARTY_CLASS::LEADER;
}

PartyManager::PartyPtr PartyManager::GetClientFieldParty() const {
    const auto found = std::ranges::find(g_PartyList, FIELD_MY, &Party::m_ePartyType);
    return found == g_PartyList.end() ? nullptr : *found;
}

PartyManager::PartyPtr PartyManager::FindParty(int cid) const {
    for (const PartyPtr& party : g_PartyList)
        if (party->FindPartyMember(cid)) return party;
    return nullptr;
}

PartyManager::Member PartyManager::FindPartyMember(int cid) const {
    const PartyPtr party = FindParty(cid);
    return party ? party->FindPartyMember(cid) : nullptr;
}

PartyManager::Member PartyManager::FindPartyMember(int cid, E_PARTY_TYPE type) const {
    for (const PartyPtr& party : g_PartyList)
        if (party->m_ePartyType == type)
            if (const Member member = party->FindPartyMember(cid)) return member;
    return nullptr;
}

std::vector<PartyManager::Member> PartyManager::FilteringPartyMemberListByMapIndex(const PartyPtr& party,
                                                                                   const std::vector<int>& maps) {
    std::vector<Member> there;
    for (const int map : maps)
        if (party)
            std::ranges::copy_if(party->m_PartyMemberList, std::back_inserter(there),
                                 [=](const Member& each) { return each->m_nLastMapIndex == map; });
    return there;
}

// Changes.

PartyManager::PartyPtr PartyManager::CreateParty(int partyId, const std::string& name, E_PARTY_TYPE type) {
    const auto party = g_PartyList.emplace_back(std::make_shared<Party>(partyId, name, type));
    g_OnPartyCreate(party);
    return party;
}

/// Creates the hero's party, with the hero as its leader.
PartyManager::PartyPtr PartyManager::FoundOwnParty(int partyId) {
    const auto own = FindOwnData();
    if (!own) return nullptr;
    const PartyPtr party = CreateParty(partyId, "", FIELD_MY);
    JoinParty(std::make_shared<PartyMember>(*own), party);
    party->ChangePartyLeader(own->CID);
    return party;
}

void PartyManager::DestroyParty(const PartyPtr& party) {
    if (!party || std::exchange(party->m_bAlreadyDestroyed, true)) return;
    const PartyPtr keep = party; // a copy, as `party` may refer to a member that is cleared here
    for (const Member& each : std::vector(keep->m_PartyMemberList)) LeaveParty(each);
    std::erase(g_PartyList, keep);
    if (keep == g_ClientParty) {
        g_ClientParty = nullptr;
        g_OnClientPartyDestroy();
    }
    g_OnPartyDestroy();
}

void PartyManager::DestroyAllPartys() {
    for (const PartyPtr& each : std::vector(g_PartyList)) DestroyParty(each);
}

void PartyManager::LeaveParty(const Member& member) {
    if (member) member->Leave_Party();
}

void PartyManager::KickParty(const Member& member) {
    if (member) member->Kicked_Party();
}

static PartyManager::Member Changed(const PartyManager::Member& member, auto change) {
    if (member) change(*member);
    return member;
}

PartyManager::Member PartyManager::ChangeJob(int cid, JobBaseType job, E_PARTY_TYPE type) {
    return Changed(FindPartyMember(cid, type), [=](PartyMember& each) { each.ChangeJob(job); });
}
PartyManager::Member PartyManager::ChangeLevel(int cid, int level, E_PARTY_TYPE type) {
    return Changed(FindPartyMember(cid, type), [=](PartyMember& each) { each.ChangeLevel(level); });
}
PartyManager::Member PartyManager::ChangeHp(int cid, int hp, E_PARTY_TYPE type) {
    return Changed(FindPartyMember(cid, type), [=](PartyMember& each) { each.ChangeHp(hp); });
}
PartyManager::Member PartyManager::ChangeMaxHp(int cid, int maxHp, E_PARTY_TYPE type) {
    return Changed(FindPartyMember(cid, type), [=](PartyMember& each) { each.ChangeMaxHp(maxHp); });
}
PartyManager::Member PartyManager::ChangeDeadState(int cid, bool dead, E_PARTY_TYPE type) {
    return Changed(FindPartyMember(cid, type), [=](PartyMember& each) { each.SetDeadState(dead); });
}

void PartyManager::ChangePartyLeader(int cid) {
    if (const PartyPtr party = FindParty(cid)) party->ChangePartyLeader(cid);
}

void PartyManager::ChangeNameOfPartyMember(int cid, const std::string& newName) {
    if (const Member member = FindPartyMember(cid, FIELD_MY)) member->SetName(newName);
}

void PartyManager::SetupTarget(int cid) {
    if (const Member member = FindPartyMember(cid)) member->SetPlayerCharInit();
}

void PartyManager::ClearTarget(int cid) {
    const Member member = FindPartyMember(cid);
    if (!member) return;
    member->ClearPlayerCharEvents();
    member->ClearPlayerCharData();
}

// Requests.

bool PartyManager::CheckAvailableScene() { return CommonUtil::IsField(); }

bool PartyManager::CanStartTutorial() {
    const auto own = FindOwnData();
    return own && own->Level() >= FirstLevel;
}

static E_PARTY_INVITE_FAIL ReasonOf(const Record& reply) {
    return E_PARTY_INVITE_FAIL{RecordReader("party's refusal", *reply).Get<int>("1")};
}

void PartyManager::Request_CreateParty() {
    if (!CanRequest()) return;
    creating.Ask(Protocol::REQUEST_PARTY_CREATE, Keys({}), {}, [this](const RequestGuard::Answer& answer) {
        if (answer) FoundOwnParty(answer.reply->GetInt("1"));
        else if (answer.outcome == RequestGuard::Outcome::Refused) ShowErrorMsg(ReasonOf(answer.reply));
    });
}

void PartyManager::Request_LeaveParty() {
    if (CanRequest()) leaving.Ask(Protocol::REQUEST_PARTY_AWAY, Keys({}), {});
}

void PartyManager::Request_KickParty(const Member& member) {
    if (!member || member->m_bIsClientCharacter() || !CanRequest()) return;
    const auto answered = [this](bool isSuccess, const Record& reply, const ResultCode* code) {
        using enum E_PARTY_INVITE_FAIL;
        if (isSuccess || !code) return;
        const auto reason = ReasonOf(reply);
        if (reason == USER_NOT_BEING_CONNECTED || reason == USER_CHAR_SESSION_IS_NULL) DestroyParty(g_ClientParty);
    };
    PartyCommands::Send_REQUEST_PARTY_KICK_USER(*member, Bound(this, answered));
}

void PartyManager::Request_ChangePartyName(const PartyPtr& party, const std::string& name) {
    if (CanRequest() && party && !name.empty() && g_bIsClientPartyLeader())
        PartyCommands::Send_REQUEST_PARTY_CHANGE_NAME(name);
}

/// A member who isn't in the field is on another map, or disconnected. Requests the members' places again until
/// disconnected members are back or have left the party.
void PartyManager::AdvanceLooking(float seconds) {
    if (looksIn < 0 || g_bMapChanging || (looksIn -= seconds) >= 0) return;
    looksIn = -1;
    const NonBlockingRequests nonBlocking;
    Request_UpdatePartyMapInfo(g_ClientParty);
}

void PartyManager::Request_UpdatePartyMapInfo(const PartyPtr& party) {
    if (!CanRequest() || !party || (party->m_nPartyMemberCount() <= 1 && party->m_bIsClientParty)) return;
    const auto answered = [this, weak = std::weak_ptr(party)](bool isSuccess, const Record& reply, const ResultCode*) {
        const PartyPtr party = weak.lock();
        if (!isSuccess || !party || !reply->ContainsKey("1")) return;
        std::map<int, int> maps; // each member's map, by cid
        for (const Record& each : RecordReader("members' maps", *reply).Objects("1")) {
            const RecordReader read("member's map", *each);
            maps[read.Get<int>("1")] = read.Get<int>("2");
        }
        for (const Member& each : std::vector(party->m_PartyMemberList)) {
            const auto place = maps.find(each->m_nCid);
            each->SetAway(place == maps.end() && !each->m_bIsClientCharacter());
            if (place != maps.end()) each->UpdateMapIndex(place->second);
            else if (each->isAway) looksIn = lookAgainIn;
        }
    };
    PartyCommands::Send_REQUEST_PARTY_GET_MAP(Bound(this, answered));
}

void PartyManager::Request_PromoteParty(const PartyPtr& party) {
    if (!CanRequest() || !party) return;
    if (PartyCommands::Send_REQUEST_PARTY_PROMOTE_CHAT()) RecordPromoteTime();
}

void PartyManager::RecordPromoteTime() {
    m_fLastPartyPromoteTimer = 0;
    m_bPartyPromoteKey = false;
    g_OnUpdatedPromoteKey();
}

void PartyManager::ShowErrorMsg(E_PARTY_INVITE_FAIL reason) {
    g_OnPartyInviteFail(reason);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_PARTY_INVITE_ERROR);
}

bool PartyManager::CheckTryForbiddenAction() {
    if (!g_bClientIsOnParty() || g_ClientParty->m_nPartyMemberCount() <= 1) return false;
    g_OnTryForbiddenAction();
    return true;
}
