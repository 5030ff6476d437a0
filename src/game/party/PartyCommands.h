#pragma once
#include "ground/net/Protocol.h"

class PartyMember;
struct PartyInviteMember;

/// Sends the PartyManager's requests after it has checked them. Each returns false if the request wasn't sent.
namespace PartyCommands {

bool Send_REQUEST_PARTY_REQUEST(const PartyInviteMember& invite, Protocol::OnGSEvent onReply);
bool Send_REQUEST_PARTY_REQUEST_ACCEPT(const std::shared_ptr<PartyInviteMember>& invite); // also shows a loading popup
bool Send_REQUEST_PARTY_KICK_USER(const PartyMember& member, Protocol::OnGSEvent onReply);
bool Send_REQUEST_PARTY_CHANGE_NAME(const std::string& name);
bool Send_REQUEST_PARTY_PROMOTE_CHAT();
bool Send_REQUEST_PARTY_GET_MAP(Protocol::OnGSEvent onReply);
bool Send_REQUEST_PARTY_GOTO_PLAYER(const PartyMember& member, Protocol::OnGSEvent onReply);

} // namespace PartyCommands
