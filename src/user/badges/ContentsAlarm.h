#pragma once
#include "engine/Signal.h"
#include "ground/core/EnumBaseType.h"
#include "ground/core/GlobalEvent.h"

/// Whether the server keeps an alarm for the account or the character. All is only used as a filter.
enum class ServerAlarmType : int { User = 0, Character = 1, All = 2 };

/// The value is the bit's number in the server's masks.
enum class ServerAlarmContentsType : int {
    MailGift, MailTicket, MailBuddy, FriendList, FriendRequest, GuildRequest, GuildBoard, UserMarket, Event,
};

#define ALARM_CONTENTS(ROW)                       \
    ROW(MAIL_GIFT, MailGift, User)                \
    ROW(MAIL_TICKET, MailTicket, User)            \
    ROW(MAIL_BUDDY, MailBuddy, User)              \
    ROW(FRIEND_LIST, FriendList, Character)       \
    ROW(FRIEND_REQUEST, FriendRequest, Character) \
    ROW(GUILD_REQUEST, GuildRequest, Character)   \
    ROW(GUILD_BOARD, GuildBoard, Character)       \
    ROW(USER_MARKET, UserMarket, User)            \
    ROW(EVENT, Event, User)

struct AlarmContentsType : EnumBaseType<AlarmContentsType, ServerAlarmContentsType, ServerAlarmType> {
    ENUM_ROWS(AlarmContentsType, ALARM_CONTENTS)
    static const AlarmContentsType* GetAlarmContentsType(ServerAlarmContentsType key) { return GetBaseByKey(key); }
};

/// Called each time an alarm is set, even if it stays the same; for handlers that stay for the whole run.
inline constinit GlobalEvent<const AlarmContentsType&, bool> OnContentsAlarm;

/// Which features have news, according to the server. It reports this with a map's content, in a chat message, and with
/// the lists of mail and friends. Mail, friend requests and guild news update their badges automatically.
namespace ContentsAlarm {

void ApplyAlarms(ServerAlarmType targetType, int bits);
void RaiseAlarms(int bits); // switches on the alarms in `bits`; the others don't change
bool IsAnyOn(int bits);
void ApplyAlarm(const AlarmContentsType* type, bool on);
bool GetContensAlarm(const AlarmContentsType* type);
/// Switches alarms off and removes their listeners, without notifying anyone.
void ResetAllAlarm(ServerAlarmType targetType);

/// Called each time this alarm is set, even if it stays the same, until the next reset.
Signal<bool>& Listeners(const AlarmContentsType* type);

template <class T>
void On(const AlarmContentsType* type, T* owner, void (T::*listener)(bool)) {
    Listeners(type).Add(owner, listener);
}
template <class T>
void Remove(const AlarmContentsType* type, T* owner, void (T::*listener)(bool)) {
    Listeners(type).Remove(owner, listener);
}

} // namespace ContentsAlarm
