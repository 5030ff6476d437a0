#include "game/party/PartyCommands.h"

#include "game/party/PartyManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

bool PartyCommands::Send_REQUEST_PARTY_REQUEST(const PartyInviteMember& invite, Protocol::OnGSEvent onReply) {
    using enum E_PARTY_INVITE_MEMBER_INIT_TYPE;
    const bool byId = invite.m_eInitType == FRIEND || invite.m_eInitType == GUILD;
    const auto whom = byId ? Keys({{"1", invite.m_nCid}, {"2", invite.m_nUid}}) : Keys({{"3", invite.m_strName}});
    return Protocol::REQUEST_PARTY_REQUEST->Send(whom, std::move(onReply));
}

bool PartyCommands::Send_REQUEST_PARTY_REQUEST_ACCEPT(const std::shared_ptr<PartyInviteMember>& invite) {
    const bool sent = Protocol::REQUEST_PARTY_REQUEST_ACCEPT->Send(Keys({{"1", invite->m_nCid},
                                                                         {"2", invite->m_nUid},
                                                                         {"3", invite->m_nPartyId},
                                                                         {"4", invite->m_strAccountKey},
                                                                         {"5", invite->m_nServerState()}}));
    if (!sent) return false;
    PartyManager::Instance()->SetupAcceptMember(invite);
    OrvaneUIManager::Instance()->TurnOnPartyLoadingUI(true);
    return true;
}

bool PartyCommands::Send_REQUEST_PARTY_KICK_USER(const PartyMember& member, Protocol::OnGSEvent onReply) {
    return Protocol::REQUEST_PARTY_KICK_USER->Send(Keys({{"1", member.m_nCid}}), std::move(onReply));
}

bool PartyCommands::Send_REQUEST_PARTY_CHANGE_NAME(const std::string& name) {
    return Protocol::REQUEST_PARTY_CHANGE_NAME->Send(Keys({{"1", name}}));
}

bool PartyCommands::Send_REQUEST_PARTY_PROMOTE_CHAT() { return Protocol::REQUEST_PARTY_PROMOTE_CHAT->Send(); }

bool PartyCommands::Send_REQUEST_PARTY_GET_MAP(Protocol::OnGSEvent onReply) {
    return Protocol::REQUEST_PARTY_GET_MAP->Send(std::move(onReply));
}

bool PartyCommands::Send_REQUEST_PARTY_GOTO_PLAYER(const PartyMember& member, Protocol::OnGSEvent onReply) {
    return Protocol::REQUEST_PARTY_GOTO_PLAYER->Send(Keys({{"1", member.m_nCid}}), std::move(onReply));
}
