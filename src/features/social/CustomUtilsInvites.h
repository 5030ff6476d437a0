#pragma once
#include "engine/Pending.h"

#include <memory>

class UserCharacterData;
struct FriendData;
struct GuildMember;
struct HexColor;
struct OptionGameData;
struct RingOptionSlotInfo;
struct UserInviteData;

/// The records of a wedding's guest list and of its rings.
namespace CustomUtils {

using Invite = std::shared_ptr<UserInviteData>;
inline Invite ToUserInviteData(const FriendData&) { return PENDING("invitations", nullptr); }
inline Invite ToUserInviteData(const GuildMember&) { return PENDING("invitations", nullptr); }
inline Invite ToUserInviteData(const UserCharacterData&) { return PENDING("invitations", nullptr); }

using RingOption = std::shared_ptr<RingOptionSlotInfo>;
inline RingOption ToRingOptionSlotInfo(const OptionGameData&) { return PENDING("rings", nullptr); }
inline RingOption ToRingOptionSlotInfoWithColor(const OptionGameData&, const HexColor&) {
    return PENDING("rings", nullptr);
}

} // namespace CustomUtils
