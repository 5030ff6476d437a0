#pragma once
#include "features/marriage/ui/RingOptionSlot.h"
#include "features/marriage/ui/UserInviteData.h"

class UserCharacterData;
struct FriendData;
struct GuildMember;

/// Reads records of wedding guests and rings.
namespace CustomUtils {

UserInviteData ToUserInviteData(const FriendData& player);
UserInviteData ToUserInviteData(const GuildMember& member);
// the battle power is 0 unless the character is in the field
UserInviteData ToUserInviteData(const UserCharacterData& character);

inline RingOptionSlotInfo ToRingOptionSlotInfo(const OptionGameData& option) { return {&option}; }
inline RingOptionSlotInfo ToRingOptionSlotInfoWithColor(const OptionGameData& option, const HexColor& color) {
    return {&option, &color};
}

} // namespace CustomUtils
