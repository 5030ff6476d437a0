#pragma once
#include "features/marriage/ui/RingOptionSlot.h"
#include "features/marriage/ui/UserInviteData.h"

class UserCharacterData;
struct FriendData;
struct GuildMember;

/// The records of a wedding's guest list and of its rings.
namespace CustomUtils {

UserInviteData ToUserInviteData(const FriendData& player);
UserInviteData ToUserInviteData(const GuildMember& member);
UserInviteData ToUserInviteData(const UserCharacterData& character); // its battle power is 0 unless it is in the field

inline RingOptionSlotInfo ToRingOptionSlotInfo(const OptionGameData& option) { return {&option}; }
inline RingOptionSlotInfo ToRingOptionSlotInfoWithColor(const OptionGameData& option, const HexColor& color) {
    return {&option, &color};
}

} // namespace CustomUtils
