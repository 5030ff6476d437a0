// Sending, receiving and accepting invitations.
#include "engine/Clock.h"
#include "game/character/player/CharacterManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/FieldChat.h"
#include "game/hud/PushBarOrder.h"
#include "game/party/PartyCommands.h"
#include "game/party/PartyManager.h"
#include "game/party/PartyMsgBar.h"
#include "ground/data/tables/constants/SocialValues.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/OwnData.h"

static constexpr float AnswerPatience = 30; // seconds, as for all other requests
static constexpr float InvitedFor = 60;     // seconds until the server drops an invitation
static constexpr int AnswerLaterText = 919552, NotAcceptedText = 919553, FullText = 919556;

namespace {
struct Unanswered {
    std::string name;
    int partyId = 0;
    float since = 0;
};
PerHero<std::map<int, Unanswered>> invited; // players who haven't joined yet, by cid
} // namespace

static void Say(int textId, const std::string& name) {
    constexpr float seconds = 4;
    PartyMsgBar::Show(seconds, FilledText(textId, {{ReplacingValueType::USER_NAME, name}}));
}

// Sending invitations.

void PartyManager::Request_InviteParty(const Invite& invite) {
    if (!invite || IsOwnCharacter(invite->m_nCid)) return;
    if (const int reason = WhyNoParties()) return PartyMsgBar::Show(3, reason);
    if (FindPartyMember(invite->m_nCid)) return ShowErrorMsg(E_PARTY_INVITE_FAIL::ALEARDY_IN_PARTY);
    if (g_ClientParty && g_ClientParty->m_nPartyMemberCount() >= Constants::D_PARTY_MEMBER_MAX)
        return PartyMsgBar::Show(3, FullText);
    if (Search_PartyInviteSendList(invite->m_nCid)) return;
    const auto answered = [this, cid = invite->m_nCid, name = invite->DecoratedName()](
                              bool isSuccess, const Record& reply, const ResultCode*) {
        if (!isSuccess) return; // the message bar shows the reason
        const int partyId = reply->GetInt("1");
        if (!g_bClientIsOnParty()) FoundOwnParty(partyId);
        RecordReserveParty(cid, partyId);
        (*invited)[cid] = {name, partyId};
    };
    if (PartyCommands::Send_REQUEST_PARTY_REQUEST(*invite, Bound(this, answered))) RecordInviteSendList(invite);
}

PartyManager::Invite PartyManager::Search_PartyInviteSendList(int cid) const {
    const auto found = std::ranges::find(*g_PartyInviteSendList, cid, &PartyInviteMember::m_nCid);
    return found == g_PartyInviteSendList->end() ? nullptr : *found;
}

float PartyManager::GetReSendWaitingTime(int cid) const {
    const auto invited = g_PartyInviteInfoList->find(cid);
    const bool often =
        invited != g_PartyInviteInfoList->end() && invited->second > Constants::D_PARTY_RESEND_LEVEL1_COUNT;
    return often ? Constants::D_PARTY_RESEND_WAITINGTIME_LEVEL2 : Constants::D_PARTY_RESEND_WAITINGTIME_LEVEL1;
}

void PartyManager::RecordInviteSendList(const Invite& invite) {
    invite->m_OnResendTimerStart();
    g_PartyInviteSendList->push_back(invite);
    (*g_PartyInviteInfoList)[invite->m_nCid]++;
    invite->m_fReSendWaitingTime = GetReSendWaitingTime(invite->m_nCid);
}

void PartyManager::Remove_SendList(const Invite& invite) {
    const Invite keep = invite;
    std::erase(*g_PartyInviteSendList, keep);
    keep->m_OnResendTimerEnd();
}

void PartyManager::RemoveInviteSendList(int cid) {
    if (const Invite waiting = Search_PartyInviteSendList(cid)) Remove_SendList(waiting);
    g_PartyInviteInfoList->erase(cid);
    invited->erase(cid);
}

void PartyManager::ReleaseButton(const Ref<CommonButton>& button) {
    for (const Invite& each : *g_PartyInviteSendList)
        if (each->m_CurrBtn == button) each->m_CurrBtn = nullptr;
}

void PartyManager::ClearInviteSendList() {
    g_PartyInviteSendList->clear();
    g_PartyInviteInfoList->clear();
    invited->clear();
}

int PartyManager::FindPartyId(int cid) const {
    const auto found = g_ReservePartyList->find(cid);
    return found == g_ReservePartyList->end() ? -1 : found->second;
}

void PartyManager::AdvanceInvites(float seconds) {
    for (const Invite& each : std::vector(*g_PartyInviteSendList)) {
        each->m_fReSendWaitingTimer += seconds;
        if (each->m_fReSendWaitingTimer >= each->m_fReSendWaitingTime) Remove_SendList(each);
    }
    const int ownParty = g_ClientParty ? g_ClientParty->m_nPartyId : -1;
    // forget invitations to a party that the hero has left
    std::erase_if(*invited, [=](const auto& each) { return each.second.partyId != ownParty; });
    for (auto& [cid, each] : *invited) each.since += seconds;
    std::erase_if(*invited, [](const auto& each) {
        if (each.second.since <= InvitedFor) return false;
        Say(NotAcceptedText, each.second.name);
        return true;
    });
    for (auto& [partyId, timer] : *g_ChatReservePartyList) timer += seconds;
    std::erase_if(*g_ChatReservePartyList,
                  [](const auto& each) { return each.second >= Constants::D_PARTY_RESEND_WAITINGTIME_CHATPARTY; });
    if (!g_CurrAcceptRequestMember || !g_CurrAcceptRequestMember->m_bWaitingServer) acceptWaits = 0;
    else if ((acceptWaits += seconds) >= AnswerPatience) EndAccept();
}

// Receiving invitations.

void PartyManager::RequestParty(const Invite& invite) {
    if (g_bIsSingleMode || !CanStartTutorial()) return;
    if (!BattleFieldUI::Instance()->m_pushBarUI || FieldChat::IsBlocked(invite->m_strName)) return;
    AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::PARTY, {0, invite}});
    // the push bar shows the invitation after the window is closed
    if (IsReading()) Say(AnswerLaterText, invite->DecoratedName());
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_PARTY_INVITED);
}

int PartyManager::WhyNoParties() const {
    return !CheckAvailableScene() ? 263113 : g_bIsSingleMode ? 263114 : !CanStartTutorial() ? 263115 : 0;
}

bool PartyManager::Request_AcceptParty(const Invite& invite) {
    const int reason = WhyNoParties();
    const struct {
        bool isRefused;
        int text;
    } checks[] = {
        {reason != 0, reason},
        {!invite, 263116},
        {g_CurrAcceptRequestMember && g_CurrAcceptRequestMember->m_bWaitingServer, 263117},
        {g_ClientParty && g_ClientParty->m_nPartyMemberCount() > 1, 263118},
        {invite && IsOwnCharacter(invite->m_nCid), 263119},
    };
    for (const auto& [isRefused, text] : checks)
        if (isRefused) {
            PartyMsgBar::Show(3, text);
            return false;
        }
    return PartyCommands::Send_REQUEST_PARTY_REQUEST_ACCEPT(invite);
}

void PartyManager::SetupAcceptMember(const Invite& invite) {
    // the same invitation is accepted a second time after the change to the inviting player's server
    if (invite != g_CurrAcceptRequestMember) {
        g_CurrAcceptRequestMember = invite->Clone();
        g_CurrAcceptRequestMember->RecordMapIndex();
    }
    g_CurrAcceptRequestMember->m_bServerChanging = false;
    g_CurrAcceptRequestMember->m_bWaitingServer = true;
}

void PartyManager::ClearAcceptMember() {
    const Invite accepted = std::exchange(g_CurrAcceptRequestMember, nullptr);
    if (!accepted) return;
    accepted->m_bWaitingServer = false;
    g_OnPartyRequestAccept_End(accepted);
}

void PartyManager::EndAccept() {
    if (!g_CurrAcceptRequestMember) return;
    ClearAcceptMember();
    OrvaneUIManager::Instance()->TurnOnPartyLoadingUI(false);
}
