#pragma once
#include "engine/Pending.h"
#include "features/marriage/ui/UserInviteData.h"

#include <memory>

class HexColor;
class UserCharacterData;
struct FriendData;
struct GuildMember;
struct OptionGameData;
struct RingOptionSlotInfo;

/// The records of a wedding's guest list and of its rings.
namespace CustomUtils {

UserInviteData ToUserInviteData(const FriendData& player);
UserInviteData ToUserInviteData(const GuildMember& member);
UserInviteData ToUserInviteData(const UserCharacterData& character); // its battle power is 0 unless it is in the field

using RingOption = std::shared_ptr<RingOptionSlotInfo>;
inline RingOption ToRingOptionSlotInfo(const OptionGameData&) { return PENDING("rings", nullptr); }
inline RingOption ToRingOptionSlotInfoWithColor(const OptionGameData&, const HexColor&) {
    return PENDING("rings", nullptr);
}

} // namespace CustomUtils
