#include "game/party/Party.h"

#include "engine/Format.h"
#include "game/hud/FieldChat.h"
#include "game/party/PartyManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/requests/Game_Popup_Party_Detail.h"

static constexpr int JoinedText = 262388, DefaultNameText = 262920;

Party::Party(int partyId, const std::string& name, E_PARTY_TYPE type)
    : m_nPartyId(partyId), m_ePartyType(type), m_strPartyName(name.empty() ? GetDefaultPartyName() : name) {}

std::string Party::GetDefaultPartyName() { return cText::GetText(DefaultNameText); }

void Party::ChangePartyName(const std::string& name) {
    m_strPartyName = name.empty() ? GetDefaultPartyName() : name;
    m_OnChangePartyName(shared_from_this());
}

Party::Member Party::FindPartyMember(int cid) const {
    const auto found = std::ranges::find(m_PartyMemberList, cid, &PartyMember::m_nCid);
    return found == m_PartyMemberList.end() ? nullptr : *found;
}

void Party::ChangePartyLeader(const Member& member) {
    if (!member || member == m_PartyLeader) return;
    if (m_PartyLeader) m_PartyLeader->ChangeClass(E_PARTY_CLASS::NORMAL);
    member->ChangeClass(E_PARTY_CLASS::LEADER);
    m_PartyLeader = member;
    m_OnChangePartyLeader(shared_from_this());
}

void Party::Add_PartyMember(const Member& member) {
    if (FindPartyMember(member->m_nCid)) return; // the server may report a member twice
    const auto parties = PartyManager::Instance();
    m_PartyMemberList.push_back(member);
    member->m_CurrentParty = weak_from_this();
    member->ChangePos(m_nPartyMemberCount());
    m_OnJoinPartyMember(member);
    member->SetPlayerCharInit();
    if (m_ePartyType != E_PARTY_TYPE::FIELD_MY) return;

    if (!m_bIsClientParty && member->m_bIsClientCharacter()) BecomeClientParty(member);
    if (m_bIsClientParty) parties->g_OnClientJoinPartyMember(member);
    if (m_bIsClientParty && m_nPartyMemberCount() > 1) parties->g_OnPartyInviteRequestCancel();
    parties->RemoveInviteSendList(member->m_nCid);
}

void Party::BecomeClientParty(const Member& own) {
    const auto parties = PartyManager::Instance();
    const auto self = shared_from_this();
    parties->g_ClientParty = self;
    parties->g_ClientPartyMember = own;
    if (const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData()) own->UpdateMapIndex(map->MapIndex);
    m_bIsClientParty = true;
    parties->g_OnClientPartyCreate(self);
    if (isGivenBack) return;
    parties->g_OnShowPartyMsg(E_PARTY_MSG::JOIN);
    if (FieldChat::LeavesRoom()) OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Party_Detail>(self));
    else TellInField(JoinedText);
}

void Party::Remove_PartyMember(const Member& member, E_PARTY_LEAVE_TYPE type) {
    const Member leaving = member; // a copy, as the list may own the only reference
    const auto self = shared_from_this();
    const auto found = std::ranges::find(m_PartyMemberList, leaving);
    if (found == m_PartyMemberList.end()) return;
    const auto place = static_cast<size_t>(found - m_PartyMemberList.begin());
    m_PartyMemberList.erase(found);
    if (m_PartyLeader == leaving) m_PartyLeader = nullptr;
    const auto parties = PartyManager::Instance();
    m_OnLeavePartyMember(leaving, type);
    if (m_bIsClientParty) parties->g_OnClientLeavePartyMember(leaving, type);
    const auto behind =
        std::vector(m_PartyMemberList.begin() + std::min(place, m_PartyMemberList.size()), m_PartyMemberList.end());
    for (const Member& each : behind) each->ChangePos(each->m_nPartyPos - 1);
    leaving->ClearAll();
    if (!leaving->m_bIsClientCharacter()) return;

    const bool ofField = m_ePartyType == E_PARTY_TYPE::FIELD_MY;
    if (ofField) parties->g_ClientPartyMember = nullptr;
    parties->DestroyParty(self);
    if (!ofField) return;
    parties->g_OnShowPartyMsg(type == E_PARTY_LEAVE_TYPE::KICKED ? E_PARTY_MSG::KICK : E_PARTY_MSG::LEAVE);
}

std::string Party::ToString() const { return Format("({0},{1})", m_strPartyName, m_nPartyId); }
