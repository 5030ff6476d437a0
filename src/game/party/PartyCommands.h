#pragma once
#include "ground/net/Protocol.h"

class PartyMember;
struct PartyInviteMember;

/// What the party manager asks the server, once it has checked it. False: it wasn't sent.
namespace PartyCommands {

bool Send_REQUEST_PARTY_REQUEST(const PartyInviteMember& invite, Protocol::OnGSEvent onReply);
bool Send_REQUEST_PARTY_REQUEST_ACCEPT(const std::shared_ptr<PartyInviteMember>& invite); // and shows that it waits
bool Send_REQUEST_PARTY_KICK_USER(const PartyMember& member, Protocol::OnGSEvent onReply);
bool Send_REQUEST_PARTY_CHANGE_NAME(const std::string& name);
bool Send_REQUEST_PARTY_PROMOTE_CHAT();
bool Send_REQUEST_PARTY_GET_MAP(Protocol::OnGSEvent onReply);
bool Send_REQUEST_PARTY_GOTO_PLAYER(const PartyMember& member, Protocol::OnGSEvent onReply);

} // namespace PartyCommands
