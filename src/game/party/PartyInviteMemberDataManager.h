#pragma once
#include "game/party/PartyInviteMember.h"

#include <map>
#include <vector>

enum class E_PARTY_INVITE_MEMBER_TYPE : int { NEARBY = 0, FRIENDS = 1, GUILD = 2, ALL = 3 };

/// Whom the player can invite.
namespace PartyInviteMemberDataManager {

using Invite = std::shared_ptr<PartyInviteMember>;

/// As they were filled last; `ALL` has what the latest filling found.
const std::map<E_PARTY_INVITE_MEMBER_TYPE, std::vector<Invite>>& g_PartyInviteMemberDic();
/// From those in the field, or those of the friends or guild members who are online, less the own party's members.
void UpdateMemberList(E_PARTY_INVITE_MEMBER_TYPE type);
bool CheckInviteAble(const PartyInviteMember& player); // online, and in no party that the client knows

/// Every button that invites a player: blocked where he can't be invited, and while an invitation to him waits, whose
/// record then takes the place of `player`.
void ShowOn(const Ref<CommonButton>& button, Invite& player);

} // namespace PartyInviteMemberDataManager
