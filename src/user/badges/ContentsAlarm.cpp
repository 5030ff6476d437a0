/*
 * Keeps an on/off state and listeners for each kind of alarm. The server's alarms arrive as bits,
 * where a type's Key is the position of its bit. Changes go through ApplyAlarm, which stores the
 * state, calls the type's listeners, updates the mail badge and then calls the general hook.
 * Resetting goes around it.
 */
#include "user/badges/ContentsAlarm.h"

#include "engine/PerRun.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/NonBlockingRequests.h"
#include "user/badges/InducingObject.h"

#include <map>

#define ALARM_ROW(name, key, keptFor) {{ServerAlarmContentsType::key, ServerAlarmType::keptFor}},
DEFINE_ENUM_WITH(AlarmContentsType, ALARM_CONTENTS, ALARM_ROW)

namespace ContentsAlarm {
namespace {

struct Context {
    bool isOn = false;
    Signal<bool> listeners;
};
PerRun<std::map<const AlarmContentsType*, Context>> contentsAlarmDic;

Context& ContextOf(const AlarmContentsType* type) {
    // The map is empty only at the first use in a run, so the reset is registered once. Entries
    // are never erased, only overwritten, which keeps it that way.
    if (contentsAlarmDic->empty())
        NetworkManager::Instance()->OnLoadUserInfo.Add(nullptr, [] { ResetAllAlarm(ServerAlarmType::User); });
    return (*contentsAlarmDic)[type];
}

bool Matches(const AlarmContentsType& type, ServerAlarmType targetType) {
    return targetType == ServerAlarmType::All || targetType == type.Value;
}

void MarkMail(ServerAlarmContentsType changed) {
    using enum ServerAlarmContentsType;
    if (changed != MailGift && changed != MailTicket && changed != MailBuddy) return;
    // The three kinds of mail share one badge, which stays on until all of them are off.
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::MAIL, GetContensAlarm(AlarmContentsType::MAIL_GIFT) ||
                                                              GetContensAlarm(AlarmContentsType::MAIL_TICKET) ||
                                                              GetContensAlarm(AlarmContentsType::MAIL_BUDDY));
}

} // namespace

void ApplyAlarms(ServerAlarmType targetType, int bits) {
    for (const AlarmContentsType& type : AlarmContentsType::Rows())
        if (Matches(type, targetType)) ApplyAlarm(&type, bits >> static_cast<int>(type.Key) & 1);
}

void RaiseAlarms(int bits) {
    for (const AlarmContentsType& type : AlarmContentsType::Rows())
        if (bits >> static_cast<int>(type.Key) & 1) ApplyAlarm(&type, true);
}

bool IsAnyOn(int bits) {
    return std::ranges::any_of(AlarmContentsType::Rows(), [=](const AlarmContentsType& type) {
        return bits >> static_cast<int>(type.Key) & 1 && GetContensAlarm(&type);
    });
}

void ApplyAlarm(const AlarmContentsType* type, bool on) {
    if (!type) return;
    const NonBlockingRequests nonBlocking; // the player hasn't caused the listeners' requests: don't block the input
    // Stored before the listeners run, so that GetContensAlarm gives them the new state.
    ContextOf(type).isOn = on;
    ContextOf(type).listeners(on);
    MarkMail(type->Key);
    OnContentsAlarm(*type, on);
}

bool GetContensAlarm(const AlarmContentsType* type) { return ContextOf(type).isOn; }

void ResetAllAlarm(ServerAlarmType targetType) {
    for (const AlarmContentsType& type : AlarmContentsType::Rows())
        if (Matches(type, targetType)) ContextOf(&type) = {};
}

Signal<bool>& Listeners(const AlarmContentsType* type) { return ContextOf(type).listeners; }

} // namespace ContentsAlarm
