#pragma once
#include "game/party/PartyInviteMember.h"

#include <map>
#include <vector>

enum class E_PARTY_INVITE_MEMBER_TYPE : int { NEARBY = 0, FRIENDS = 1, GUILD = 2, ALL = 3 };

/// The players that the hero can invite.
namespace PartyInviteMemberDataManager {

using Invite = std::shared_ptr<PartyInviteMember>;

/// The lists as last updated. `ALL` has the result of the most recent update.
const std::map<E_PARTY_INVITE_MEMBER_TYPE, std::vector<Invite>>& g_PartyInviteMemberDic();
/// Fills the list with players in the field, or with friends or guild members who are online, except members of the
/// hero's party.
void UpdateMemberList(E_PARTY_INVITE_MEMBER_TYPE type);
// whether the player is online and, as far as the client knows, in no party
bool CheckInviteAble(const PartyInviteMember& player);

/// Use this for every button that invites a player. Blocks the button if the player can't be invited, or while an
/// invitation is waiting; in that case, `player` is replaced by the waiting invitation's object.
void ShowOn(const Ref<CommonButton>& button, Invite& player);

} // namespace PartyInviteMemberDataManager
