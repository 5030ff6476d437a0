#pragma once
#include "engine/Signal.h"
#include "ground/core/EnumBaseType.h"
#include "ground/core/Occasion.h"

/// Whom the server keeps an alarm for. All is only a filter.
enum class ServerAlarmType : int { User = 0, Character = 1, All = 2 };

/// Each is its bit in the server's masks.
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

/// What the game itself makes of each state that is applied, in every run.
inline constinit Occasion<const AlarmContentsType&, bool> OnContentsAlarm;

/// Which contents have something new, as the server last said: with a map's contents, in a chat message, and with the
/// lists of mail and friends. Mail, friend requests and the guild's news turn into badges and flags by themselves.
namespace ContentsAlarm {

void ApplyAlarms(ServerAlarmType targetType, int bits);
void RaiseAlarms(int bits); // those; the others stay as they are
bool IsAnyOn(int bits);
void ApplyAlarm(const AlarmContentsType* type, bool on);
bool GetContensAlarm(const AlarmContentsType* type);
/// Switches them off and drops their listeners. Nobody is told.
void ResetAllAlarm(ServerAlarmType targetType);

/// Those who hear each state that is applied, until the next reset.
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
