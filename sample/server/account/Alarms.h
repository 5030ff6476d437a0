#pragma once
#include "sample/server/User.h"
#include "user/badges/ContentsAlarm.h"

#include <bitset>

/// The client's badges for new things: some belong to the account, some to the current character.
///     user.account->Of<Alarms>().Set(ServerAlarmContentsType::MailGift, true);
struct Alarms {
    std::bitset<32> on;
    void Set(ServerAlarmContentsType what, bool isNew) { on.set(static_cast<size_t>(what), isNew); }
    int Bits() const { return static_cast<int>(on.to_ulong()); }
};
